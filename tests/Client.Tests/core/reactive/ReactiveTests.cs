/*
 * Checks when the reactive holders and the reactive dictionary call their subscribers, in which
 * order and with which values. The subscribers write into one shared list, which is cleared
 * between the steps of a test or compared as a whole at its end.
 */
namespace Quarn.Client.Tests.Core;

public sealed class ReactiveTests
{
    private readonly List<string> calls = [];
    /// <summary>
    /// These holders are used without ever being assigned, so they work from their default value.
    /// Keep the fields writable: on a readonly field of a struct type, calls would change a copy.
    /// </summary>
    private Reactive<string> text;
    private ReactiveEquatable<bool> flag;
    private ReactiveObject<List<int>> reference;

    [Fact]
    public void SubscribersHearTheCurrentValueAndEachChange()
    {
        text.Changed += () => calls.Add("changed");
        text.ChangedValue += value => calls.Add($"to {value}");
        text.ChangedEvent.Subscribe(() => calls.Add("first"), -1);
        // Subscribing through Changed and ChangedValue calls back at once, here with the null that
        // the text starts with. ChangedEvent.Subscribe does not, so "first" is missing.
        Assert.Equal(["changed", "to "], calls);

        calls.Clear();
        text.Set("a");
        text.Set("a");
        // The second Set brings the same value and stays quiet. The value is told before the plain
        // change, and among the plain subscribers the order -1 goes ahead of the default one.
        Assert.Equal(["to a", "first", "changed"], calls);

        calls.Clear();
        // A silent Set still stores the value, so only force can make the next, equal Set heard.
        text.Set("b", silent: true);
        Assert.Empty(calls);
        text.Set("b", force: true);
        Assert.Equal(["to b", "first", "changed"], calls);
        // The forced Set replaced "b" by "b", so the previous value is no longer "a".
        Assert.Equal("b", text.PreviousValue);
    }

    [Fact]
    public void AChangeReachesThoseWhoSubscribeWhileItsValueIsTold()
    {
        // This relies on the value event being raised before the plain one: the subscriber added
        // in between is still reached by the same change.
        text.ChangedValuedEvent.Subscribe(_ => text.ChangedEvent.Subscribe(() => calls.Add("changed")));
        text.Set("a");
        Assert.Equal(["changed"], calls);
    }

    [Fact]
    public void AReferenceChangesWithItsObjectNotWithItsContent()
    {
        reference.ChangedValuedEvent.Subscribe(value => calls.Add(value is null ? "none" : "object"));
        var list = new List<int>();
        reference.Set(list);
        reference.Set(list);
        // A new empty list equals the old one in content but is another object, so it counts as a
        // change.
        reference.Set([]);
        reference.Set(null);
        Assert.Equal(["object", "object", "none"], calls);
        Assert.Equal($"null ({typeof(List<int>).FullName})", reference.ToString());
    }

    [Fact]
    public void ALoggedChangeCarriesTheHoldersName()
    {
        LogReceiver receive = (line, _, _) => calls.Add(line);
        EngineConsole.Received += receive;
        flag.log = true;
        // No debugName is set yet, so the logged line falls back on the name of the type.
        flag.Set(true);
        flag.debugName = "hasInternetConnection";
        flag.Set(false);
        // Unsubscribed before the assertion, so that a failure there does not leave the handler on
        // the static event.
        EngineConsole.Received -= receive;

        Assert.Equal(
            ["[Info]: ReactiveEquatable`1 changed to True", "[Info]: hasInternetConnection changed to False"], calls);
    }

    /// <summary>
    /// The callback removes "b" while 1 is being told. So 2 is reported as gone without ever having
    /// been reported as come, and the walk goes on with 3.
    /// </summary>
    [Fact]
    public void AManagerSeesEachValueComeAndGoOnce()
    {
        var map = new ReactiveDictionary<string, int> { ["a"] = 1 };
        map.Add("b", 2);
        map.Add("c", 3);

        // Its first act is to take out a value that it has not seen yet.
        var managing = map.ManageNowAndNew((value, removed) =>
        {
            calls.Add($"{(removed ? "-" : "+")}{value}");
            map.Remove("b");
        });
        // Overwriting a key calls nobody. The new value shows up only on removal, as -4, while the
        // 3 it replaced is never reported as gone.
        map["c"] = 4;
        map["d"] = 5;
        Assert.False(map.Remove("x"));
        map.Remove("c");
        managing.Dispose();
        // Comes after the disposal, so the 6 is stored but not told.
        map.Add("e", 6);

        Assert.Equal(["+1", "-2", "+3", "+5", "-4"], calls);
        Assert.Equal(["a", "d", "e"], map.Keys);
    }
}
