/*
 * Keeps one subscription per record in step with a map: the map reports a record to Follow, which
 * drops the record's old subscription and, unless the record was removed, makes a new one.
 */
namespace SharedModel;

/// <summary>Holds one subscription for each record of a map, from when the record is added until it is removed.</summary>
public sealed class RecordSubscriptions<T> : IDisposable where T : BaseSharedModel
{
    private readonly Dictionary<T, IDisposable> subscriptions_ = new(ReferenceEqualityComparer.Instance);
    private readonly Func<T, IDisposable> subscribe_;
    private readonly IDisposable following_;

    public RecordSubscriptions(SharedModelMapNode<T> map, Func<T, IDisposable> subscribe)
    {
        subscribe_ = subscribe;
        following_ = map.ManageNowAndNew(Follow);
    }

    public void Dispose()
    {
        // Following stops first, so that no record can gain a subscription while the existing ones
        // are being disposed.
        following_.Dispose();
        foreach (var subscription in subscriptions_.Values)
            subscription.Dispose();
        subscriptions_.Clear();
    }

    private void Follow(T record, bool removed)
    {
        if (subscriptions_.Remove(record, out var subscription))
            subscription.Dispose();
        if (!removed)
            subscriptions_.Add(record, subscribe_(record));
    }
}
