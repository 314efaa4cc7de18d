/*
 * Checks the search of the debug menu through FilterUtility: which rows a text finds and in what
 * order, and which parts of a caption are put in bold. FilterFor builds a new filter for each
 * case.
 */
using ObrelEngine.Utils;

namespace Quarn.Client.Tests.Devtools;

public sealed class FilterTests
{
    /// <summary>
    /// The third row is "money" typed with the Russian keyboard layout, so either spelling finds
    /// the other. The last two rows show that a dot is taken literally: "a.b" does not find "axb".
    /// </summary>
    private static readonly string[] Rows = ["money add", "add money", "ьщтун", "a.b (1)", "axb"];

    [Theory]
    [InlineData("add money", "add money|money add")]
    [InlineData("Add", "money add|add money")]
    [InlineData("ьщтун", "money add|add money|ьщтун")]
    [InlineData("money", "money add|add money|ьщтун")]
    [InlineData("  ", "money add|add money|ьщтун|a.b (1)|axb")]
    [InlineData("a.b", "a.b (1)")]
    [InlineData("( a", "a.b (1)")]
    [InlineData("add nothing", "")]
    public void RowsWithTheWholeTextComeFirst(string text, string found) => Assert.Equal(found, string.Join('|', FilterFor(text).Filter(Rows, row => row)));

    /// <summary>
    /// Marks ignore case but keep the caption's letters. Overlapping matches merge: "addm" and
    /// "money" share the M of AddMoneyBag and give one mark over AddMoney. A blank text marks
    /// nothing.
    /// </summary>
    [Theory]
    [InlineData("money", "AddMoney.money", "Add<b>Money</b>.<b>money</b>")]
    [InlineData("фвв", "AddMoney", "<b>Add</b>Money")]
    [InlineData("add b", "AddMoneyBag", "<b>Add</b>Money<b>B</b>ag")]
    [InlineData("addm money", "AddMoneyBag", "<b>AddMoney</b>Bag")]
    [InlineData("y.", "Money.Bye", "Mone<b>y.</b>Bye")]
    [InlineData(" ", "Add Money", "Add Money")]
    public void MatchesAreMarkedInThePlainCaption(string text, string caption, string marked) => Assert.Equal(marked, FilterFor(text).MarkItem(caption));

    /// <summary>
    /// The text is set after construction, as the initializer runs once the constructor is done.
    /// </summary>
    private static FilterUtility<string> FilterFor(string text) =>
        new(new DebugEnvironment { context = new Context("Menu", null), layout = new DebugRuntimeLayout(), prefs = new JsonPrefs() }) { Value = text };
}
