/*
 * Pins down how a DisposableList lets go of its entries: in the order they were added, past
 * entries that throw, and with entries added during the disposal included. Null entries are
 * refused on adding.
 */
namespace Quarn.Client.Tests.Core;

public sealed class DisposableListTests
{
    [Fact]
    public void EntriesAreReleasedInOrderThoseAddedMeanwhileIncluded()
    {
        var released = new List<string>();
        var list = new DisposableList();
        var raised = new PriorityEvent<int>();
        list.Subscribe(raised, _ => released.Add("raised"));
        list.Subscribe(() => released.Add("subscribed"), () => released.Add("unsubscribed"));
        // Grows the list while it is being disposed and then throws. The late entry lands behind
        // "last", and the exception must not keep either from running.
        list.AddDisposable(() =>
        {
            list.AddDisposable(() => released.Add("added late"));
            throw new InvalidOperationException("first failure");
        });
        list.AddDisposable(() => throw new InvalidOperationException("second failure"));
        list.AddDisposable(() => released.Add("last"));

        var failure = Assert.Throws<InvalidOperationException>(list.Dispose);
        // Raised after disposal: "raised" missing from the result shows that this subscription
        // ended too.
        raised.Invoke(1);

        Assert.Equal("first failure", failure.Message);
        Assert.Equal(["subscribed", "unsubscribed", "last", "added late"], released);
        Assert.True(list.Disposed);
    }

    [Fact]
    public void AbsentEntriesAreRefusedByName()
    {
        var list = new DisposableList();
        Assert.Equal("disposable", Assert.Throws<ArgumentNullException>(() => list.AddDisposable((IDisposable)null!)).ParamName);
        Assert.Throws<ArgumentNullException>(() => list.AddDisposable((Action)null!));
    }
}
