/*
 * Invokes the callback of whatever zone it is handed, at any distance, leaves closestDistance
 * untouched and returns null instead of a zone.
 */
using ObrelEngine;

namespace ObjectsInteractionsModule;

/// <summary>Uses every zone in reach, at once.</summary>
public sealed class QuarnInteractionsProcessor : IInteractionProcessor
{
    public void Init(BaseInteractorModel master)
    {
    }

    public InteractiveZone? TryInterract(InteractiveZone zone, Action callback, Transform playerTransform, ref float closestDistance)
    {
        callback.SafeInvoke();
        return null;
    }
}
