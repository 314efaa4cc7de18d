using Jitter2.Collision;

namespace Quarn.Engine;

/// <summary>Triggers let everything through.</summary>
internal sealed class SolidPairs : IBroadPhaseFilter
{
    public bool Filter(IDynamicTreeProxy proxyA, IDynamicTreeProxy proxyB) =>
        !((IColliderShape)proxyA).Collider.IsTrigger && !((IColliderShape)proxyB).Collider.IsTrigger;
}
