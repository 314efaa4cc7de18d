/*
 * Checks the small helpers for collections, enums, ranges and random picks, mostly by comparing
 * whole result lists. The tests are independent of each other and use plain values. Random results
 * are sorted before they are compared, so only the number of times an item turns up counts. The
 * edge cases are the point here: ends of lists, empty and null input, ties, and values near the
 * limits of int.
 */
using ObrelEngine;
using ObrelEngine.Utils;

namespace Quarn.Client.Tests.Core;

public sealed class CollectionUtilityTests
{
    /// <summary>
    /// None and Both are there to be left out: only values with a single bit count as flags.
    /// </summary>
    [Flags]
    private enum Colours
    {
        None = 0,
        Red = 1,
        Green = 2,
        Both = 3,
        Blue = 4,
    }

    [Fact]
    public void AGuardedCallStopsAtTheFirstFailureAndReportsIt()
    {
        using var reports = new Reports();
        var calls = new List<int>();
        Action<int> target = calls.Add;
        target += _ => throw new InvalidOperationException("broken");
        // The delegate is invoked as a whole, so the failure in the middle keeps this third target
        // from running and calls holds one 1 instead of two.
        target += calls.Add;

        target.SafeInvoke(1);
        ((Action?)null).SafeInvoke();
        new Action(() => throw new InvalidOperationException("broken, too")).SafeInvoke();

        Assert.Equal([1], calls);
        Assert.Equal([ExcMap.SAFE_INVOKE_ERROR, ExcMap.SAFE_INVOKE_ERROR], reports.Keys);
        // The generic overload names itself in the title and passes the delegate as context,
        // whereas the one without arguments puts the exception into the title.
        Assert.Equal("SafeInvoke<T0>", reports.All[0].title);
        Assert.Same(target, reports.All[0].context);
        Assert.StartsWith("SafeInvoke System.InvalidOperationException: broken, too", reports.All[1].title);
    }

    /// <summary>
    /// With loop the index wraps, so 4 in three elements becomes 4 % 3 = 1, which is "y". Without
    /// it 3 and -1 are out of range and give null.
    /// </summary>
    [Theory]
    [InlineData(4, true, "y")]
    [InlineData(3, false, null)]
    [InlineData(-1, false, null)]
    [InlineData(2, false, "z")]
    public void TryGetWrapsOnlyWhenAsked(int index, bool loop, string? expected)
    {
        Assert.Equal(expected is not null, new[] { "x", "y", "z" }.TryGet(index, out var value, loop));
        Assert.Equal(expected, value);
    }

    [Fact]
    public void NeighboursStopAtTheEnds()
    {
        int[] numbers = [1, 5, 9];
        var index = 1;
        // The index stops at the ends and does not run past them: after two steps forward it is 2,
        // so one step back already gives 5.
        Assert.Equal([9, 9, 5, 1, 1],
            [numbers.GetNext(ref index), numbers.GetNext(ref index), numbers.GetPrevious(ref index),
                numbers.GetPrevious(ref index), numbers.GetPrevious(ref index)]);
        // 5 and 9 are both 2 away from 7, and the earlier one wins. The next line has a distance
        // of 4294967295, which does not fit in an int.
        Assert.Equal(5, numbers.FindNearest(7));
        Assert.Equal(int.MinValue, new[] { int.MinValue }.FindNearest(int.MaxValue));
        var texts = new List<string> { "x", "z" };
        Assert.Equal("x z none", $"{texts.GetClamped(-5)} {texts.GetClamped(9)} {new List<string>().GetClamped(0, "none")}");
    }

    [Fact]
    public void ListsAreThinnedAndSplitInOrder()
    {
        List<int> numbers = [2, 4, 5, 6, 7];
        var asked = new List<int>();
        numbers.IterateAndRemoveSorted(number =>
        {
            asked.Add(number);
            return number % 2 == 0;
        });
        // 2 and 4 are neighbours, so an index that moved on after a removal would skip 4.
        Assert.Equal([2, 4, 5, 6, 7], asked);
        Assert.Equal([5, 7], numbers);
        Assert.Equal([2, 2, 1], new List<int> { 1, 2, 3, 4, 5 }.SplitIntoChunks(2).Select(chunk => chunk.Count));
    }

    [Fact]
    public void CollectionsHaveTheTextsThatLogLinesPrint()
    {
        Assert.Equal("null", ArrayUtils.ArrayToString(null, ","));
        Assert.Equal("a,null,b", ArrayUtils.ArrayToString(new[] { "a", null, "b" }, ","));
        // The null element is printed as null without going through the formatter, which would
        // have made it "[]".
        Assert.Equal("[a], null", ArrayUtils.ArrayToString<string?[], string?>(["a", null], true, ", ", text => $"[{text}]"));
        // A comma follows each byte, the last one too, and a space comes after the fourth.
        Assert.Equal("0x01,0x02,0x03,0x04, 0x05,", ArrayUtils.BytesToHex([1, 2, 3, 4, 5]));
        Assert.Equal("a:1, b:2", ArrayUtils.DictionaryToString(new Dictionary<string, int> { ["a"] = 1, ["b"] = 2 }, ":", ", "));
        Assert.Equal(
            "a=1%262&b%20c=%3D",
            ArrayUtils.DictionaryToURLVariables(new Dictionary<string, string> { ["a"] = "1&2", ["b c"] = "=" }));
    }

    [Fact]
    public void FlagsAreFoundInMasks()
    {
        Assert.Equal([Colours.Red, Colours.Green, Colours.Blue], EnumUtils.GetFlagValues<Colours>());
        Assert.Equal([Colours.Green, Colours.Blue], EnumUtils.GetFlagValuesIn((Colours)6));
        // All bits asked for must be set: 6 & 3 is 2, not 3, so the second is false. A mask of 0
        // asks for nothing and is contained.
        Assert.Equal([true, false, true], [EnumUtils.Contains(6, 2), EnumUtils.Contains(6, 3), EnumUtils.Contains(6, 0)]);
        // Names are case-sensitive, so "red" fails and the given default comes out.
        Assert.False(EnumUtils.TryParse("red", out Colours colour, Colours.Blue));
        Assert.Equal(Colours.Blue, colour);
    }

    [Fact]
    public void ACastViewShowsElementsOfOtherTypesAsAbsent()
    {
        var source = new List<object> { "a", 1 };
        var view = new ReadOnlyCastList<string, object>(source);
        // The view reads through to its source, so an element added later shows up. The int keeps
        // its place as null, and the indexes of both lists stay the same.
        source.Add("b");
        Assert.Equal(["a", null!, "b"], view);
    }

    [Fact]
    public void ATraceKeepsTheNewest()
    {
        var trace = new TraceList<int>(3) { 1, 2, 3, 4 };
        Assert.Equal([2, 3, 4], trace);
        // Insert does not trim, which leaves 9, 2, 3, 4 in a trace of three. Add then drops only
        // the oldest, 9, so four elements remain.
        trace.Insert(0, 9);
        trace.Add(5);
        Assert.Equal([2, 3, 4, 5], trace);
    }

    /// <summary>
    /// A margin moves its end inwards: with 2 at the start 4 is below 3 + 2, and with 2 at the end
    /// 6 is above 7 - 2, while 5 fits both. A margin of 0 at the end lifts that limit, which is why
    /// 100 is accepted.
    /// </summary>
    [Theory]
    [InlineData(4, 2, 0, false)]
    [InlineData(5, 2, 2, true)]
    [InlineData(6, 0, 2, false)]
    [InlineData(100, 0, 0, true)]
    public void RangesKeepTheirMargins(int now, int atStart, int atEnd, bool expected) =>
        Assert.Equal(expected, new IntRange(3, 7).Contains(now, new IntRange(atStart, atEnd)));

    [Fact]
    public void ABagDealsEverythingEquallyOften()
    {
        var bag = new RandomBagList<string>(["a", "b", "c"], 2);
        // Three items twice make a deal of six, and a new deal starts only when the last one is
        // used up.
        for (var cycle = 0; cycle < 3; cycle++)
            Assert.Equal(["a", "a", "b", "b", "c", "c"], Enumerable.Range(0, 6).Select(_ => bag.Pop()).Order());
        Assert.Throws<ArgumentException>(() => new RandomBagList<int>([], 1));
    }

    [Fact]
    public void NothingIsPickedAgainBeforeItsTurn()
    {
        Clip[] clips = [new("x"), new("y"), new("z")];
        var random = new NoRepeatRandom<Clip>(1);
        random.Set(clips);
        for (var round = 0; round < 5; round++)
            Assert.Equal(["x", "y", "z"], Enumerable.Range(0, 3).Select(_ => random.GetRandomItem(false).Name).Order());

        var queued = new NoRepeatRandom<Clip>(2);
        queued.Set(clips[..2]);
        // The use count sits on the clip and not in the picker, and these clips have just been
        // used by the first one. After the reset the queued order is exact: x twice, y twice, then
        // x again.
        queued.Reset();
        Assert.Equal(["x", "x", "y", "y", "x"], Enumerable.Range(0, 5).Select(_ => queued.GetRandomItem(true).Name));
    }

    private sealed class Clip(string name) : IRandomUseItem
    {
        public string Name => name;

        public int RandomUseCount { get; set; }
    }
}
