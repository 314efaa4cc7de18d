/*
 * Pins down when the nested maps drop their inner layers, which callers notice through Contains
 * and TryGetLayer. Removing the last value drops the layer above it, but a read can leave an empty
 * layer behind, and so can a removal pass over lists. The tests also fix which removals throw on a
 * missing key and which stay quiet.
 */
using ObrelEngine.Utils;

namespace Quarn.Client.Tests.Core;

public sealed class CachedMapTests
{
    [Fact]
    public void ALayerLivesAsLongAsItHoldsAnything()
    {
        var map = new CachedMap<int, int, string>();
        map.Add(1, 2, "a");
        Assert.Throws<ArgumentException>(() => map.Add(1, 2, "b"));
        map.Set(1, 2, "b");
        Assert.True(map.TryGetValue(1, 2, out var value) && value == "b");

        // Key 3 is missing but layer 1 exists, so Remove stays quiet. It throws further down, once
        // the layer itself is gone.
        map.Remove(1, 3);
        Assert.True(map.Contains(1));
        map.TryRemove(1, 2);
        Assert.False(map.Contains(1));
        Assert.Throws<KeyNotFoundException>(() => map.Remove(1, 2));

        // Reading through Get leaves an empty layer, which the next removal drops.
        Assert.Null(map.Get(5, 6));
        Assert.True(map.Contains(5) && !map.Contains(5, 6));
        map.Remove(5, 6);
        Assert.False(map.Contains(5));
    }

    [Fact]
    public void ARemovalPassAsksOncePerValueAndDropsEmptyLayers()
    {
        var map = new CachedMap<int, int, int>();
        foreach (var (key1, key2, value) in new[] { (1, 1, 2), (1, 2, 4), (2, 1, 6), (2, 2, 7), (3, 1, 9) })
            map.Add(key1, key2, value);
        // Creates the empty layer 4, which the pass has to clear away although it holds no value
        // to ask about.
        map.Get(4, 0);
        var asked = new List<int>();

        map.IterateAndRemoveByValue(value =>
        {
            asked.Add(value);
            return value % 2 == 0;
        });

        // Removing 2 must not make the pass skip 4. Layer 1 loses both values and goes, layer 2
        // keeps 7 and layer 3 keeps 9.
        Assert.Equal([2, 4, 6, 7, 9], asked);
        Assert.Equal([7, 9], map.Values);
        Assert.Equal([false, true, true, false], new[] { 1, 2, 3, 4 }.Select(key => map.Contains(key)));
    }

    [Fact]
    public void AnEmptyLayerOfThreeKeysGoesWithItsLastValue()
    {
        var map = new CachedMap<int, int, int, string>();
        map.Add(1, 2, 3, "a");
        map.Add(1, 4, 5, "b");
        map.Remove(1, 2, 3);
        // Layer 1 still holds key 4, but its inner layer 2 went with its only value, and that is
        // enough to throw.
        Assert.Throws<KeyNotFoundException>(() => map.Remove(1, 2, 3));
        map.TryRemove(1, 2, 3);
        Assert.Equal(["b"], map);

        map.Remove(1, 4, 5);
        Assert.True(map.IsEmptry);
    }

    [Fact]
    public void ListsGoWithTheirLastValueUnlessAPassEmptiedThem()
    {
        var map = new CachedIntListMap<string>();
        map.Add(1, 2, "a");
        map.Add(1, 2, "a");
        // Takes away one of the two equal entries, not both.
        map.TryRemove(1, 2, "a");
        Assert.Equal(["a"], map.Get(1, 2));
        map.TryRemove(1, 2, "a");
        // Removing from a list that does not exist must not create layer 3.
        map.TryRemove(3, 4, "a");
        Assert.False(map.TryGetLayer(1, out _) || map.TryGetLayer(3, out _));

        map.Add(1, 2, "a");
        map.IterateAndRemove(_ => true);
        Assert.True(map.ContainsList(1, 2));
        Assert.Empty(map);
    }
}
