using Jitter2.Collision;

namespace Quarn.Engine;

/// <summary>The broad-phase filter that keeps triggers from colliding.</summary>
internal sealed class SolidPairs : IBroadPhaseFilter
{
    public bool Filter(IDynamicTreeProxy proxyA, IDynamicTreeProxy proxyB) =>
        !((IColliderShape)proxyA).Collider.IsTrigger && !((IColliderShape)proxyB).Collider.IsTrigger;
}
