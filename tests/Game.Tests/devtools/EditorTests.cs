/*
 * Types values into the argument fields of the debug menu and follows them into the called method,
 * into the stored preferences and back. The Tester gets a scanner made for Samples, whose method
 * All writes its arguments into the static Received. A test types, presses the caption and then
 * reads Received, which is filled only by that call.
 */
using System.Numerics;
using ObrelEngine.Utils;

namespace Quarn.Game.Tests.Devtools;

public sealed class EditorTests : IDisposable
{
    private const string Caption = "Samples.All";

    /// <summary>
    /// The keys are the parameter names of All, which also name the fields in the menu, so one
    /// string serves to type, to look up and to compare.
    /// </summary>
    private static readonly Dictionary<string, object?> Received = [];

    private readonly Tester tester = Tester.WithMethodsOf(new SampleScanner(typeof(Samples)));

    /// <summary>The argument, what is typed, the value that follows, how it is stored, and the value after a preset of another type.</summary>
    public static TheoryData<string, object, object, string, object> Cases => new()
    {
        { "flag", true, true, "True", false },
        { "single", "-1.5e1", -15f, "-15", 0f },
        { "single", "abc", 0f, "0", 0f },
        { "precise", "0.1", (double)0.1f, "0.1", 0d },
        { "place", "1;2.5;-3", new Vector3(1, 2.5f, -3), "2.5", Vector3.Zero },
        { "tint", "#ff8000", (Color)new Color32(255, 128, 0), "FF8000FF", default(Color) },
        { "tint", "ff8", Color.White, "FFFFFFFF", default(Color) },
        { "count", "-12", -12, "-12", 0 },
        { "large", "16777216", 16_777_216L, "16777216", 0L },
        { "text", "два слова", "два слова", "два слова", "два слова" },
    };

    public void Dispose() => tester.Dispose();

    [Theory]
    [MemberData(nameof(Cases), DisableDiscoveryEnumeration = true)]
    public void ATypedValueIsPassedStoredAndRestored(string argument, object typed, object value, string stored, object afterWrongPreset)
    {
        tester.Open();
        tester.Run(Caption, (argument, typed));
        // Unreadable input falls back: "abc" gives 0 and the colour "ff8" gives white. The precise
        // value passes through a float, so 0.1 arrives as 0.1f widened to double, although it is
        // stored as "0.1".
        Assert.Equal(value, Received[argument]);

        var prefs = new JsonPrefs();
        prefs.Load(null);
        // Read through separate JsonPrefs, so this checks the file and not the editor's memory. A
        // vector is stored by component: for "1;2.5;-3" the key ending in place.y holds "2.5".
        Assert.Equal(stored, prefs.GetString($"{Caption}.{argument}{(value is Vector3 ? ".y" : "")}"));

        // Emptied so that the value compared below must come from the second call, whose fields
        // Refresh has filled from the stored texts.
        Received.Clear();
        tester.Press("Refresh");
        tester.Press(Caption);
        Assert.Equal(value, Received[argument]);

        var editor = Tester.Rows[0].controller.arguments!.Find(editors => editors.First.argumentName == argument)!.First;
        // No argument is a TimeSpan, so this is a preset of the wrong type. The editor falls back
        // to its type's default, such as 0 after -15, while the text editor keeps its text.
        editor.TryRead(TimeSpan.Zero);
        Assert.Equal(afterWrongPreset, editor.Value);
    }

    [Fact]
    public void AFieldKeepsItsCaretWhileItGrowsOntoAnotherLine()
    {
        const string text = "a text that is typed letter by letter, starts beside the other fields, and ends wider than the whole row";
        tester.Game.Host.Input.Resize(1000, 900);
        tester.Open();
        tester.Press("Common");
        // A lone minus is not yet a number but must stay in the field, so that the 5 sent after it
        // makes -5.
        tester.Type("count", "-");
        tester.Game.Host.Input.Text("5");
        tester.Type("text", "");
        var start = Gui.FindField("text")!.Value.Bounds;
        foreach (var letter in text)
        {
            // Sent as raw input without choosing the field again, one letter per frame. If the
            // caret were lost when the field moves, the rest of the text would be missing.
            tester.Game.Host.Input.Text(letter.ToString());
            tester.Game.Host.Step();
        }

        tester.Press(Caption);
        Assert.Equal((text, -5), ((string?)Received["text"], (int?)Received["count"]));
        Assert.True(Gui.FindField("text")!.Value.Bounds.Y > start.Y);
        // The flag is left out because it has no text field. For the others, equal bounds mean
        // that no part of the field is cut off.
        foreach (var field in Received.Keys.Except(["flag"]).Select(name => Gui.FindField(name)!.Value))
            Assert.Equal(field.Bounds, field.Visible);
    }

    public static class Samples
    {
        [DebugMethod]
        public static void All(bool flag, float single, double precise, Vector3 place, Color tint, int count, long large, string text)
        {
            (Received["flag"], Received["single"], Received["precise"], Received["place"]) = (flag, single, precise, place);
            (Received["tint"], Received["count"], Received["large"], Received["text"]) = (tint, count, large, text);
        }
    }
}
