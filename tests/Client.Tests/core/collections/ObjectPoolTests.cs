/*
 * Checks who owns an object at each moment in the two pools: waiting in the pool, handed out, or
 * marked as free to take back. Item records whether it was ended, and the rent pool gets callbacks
 * that write to a log. Misuse, such as a double release or use after disposal, shows up as a
 * report and not as an exception.
 */
using Zeltrove;

namespace Quarn.Client.Tests.Core;

public sealed class ObjectPoolTests : IDisposable
{
    private readonly Reports reports = new();

    public void Dispose() => reports.Dispose();

    [Fact]
    public void ACappedPoolTakesBackWhatWasMarkedFirst()
    {
        var pool = new AutoObjectPool<Item>();
        Item a = pool.Get(), b = pool.Get();
        pool.SetMaxAmount(2);
        pool.MarkFree(a);
        // One marked item is below the cap of 2, so the pool hands out another object.
        Assert.NotSame(a, pool.Get());
        pool.MarkFree(b);

        // With two items marked the cap is reached, and they come back in the order of marking.
        // The third call gets a again without a new MarkFree.
        Assert.Equal([a, b, a], [pool.Get(), pool.Get(), pool.Get()]);
        pool.Release(b);
        Assert.Equal(1, pool.FreeCount);
    }

    [Fact]
    public void ADisposedPoolEndsWhatWaitsAndWarnsLateUsers()
    {
        var pool = new AutoObjectPool<Item>();
        Item waiting = pool.Get(), taken = pool.Get();
        pool.Release(waiting);

        pool.Dispose();

        // Disposal ends only what waits in the pool; an item still in use is left to its user.
        Assert.True(waiting.Ended && !taken.Ended);
        Assert.Null(pool.Get());
        pool.Release(taken);
        Assert.Equal([ExcMap.RUNTIME_WARNING, ExcMap.RUNTIME_WARNING], reports.Keys);
    }

    [Fact]
    public void ARentPoolKnowsWhatIsOut()
    {
        var log = new List<string>();
        var made = 0;
        var pool = new RentDynamicPool<string>(
            () => "item" + made++, item => log.Add("released " + item), item => log.Add("ended " + item));
        var first = pool.Rent();
        pool.Rent();

        pool.Release(first);
        pool.Release(first);
        Assert.Equal("RentPool: trying to release object that is not rented: item0", Assert.Single(reports.All).title);
        Assert.Equal(first, pool.Rent());

        log.Clear();
        pool.Dispose();
        // Both items are out at this point, yet both are released and ended. The log is sorted, so
        // the order of the callbacks is left open.
        Assert.Equal(["ended item0", "ended item1", "released item0", "released item1"], log.Order());
    }

    private sealed class Item : IDisposable
    {
        public bool Ended { get; private set; }

        public void Dispose() => Ended = true;
    }
}
