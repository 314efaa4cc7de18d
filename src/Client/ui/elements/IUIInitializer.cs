using ObrelEngine.Utils;

namespace UIModule;

/// <summary>A part of the interface that sets itself up with each new main canvas.</summary>
[CachedType(CachedTypeMode.Normal)]
public interface IUIInitializer
{
    /// <returns>False when there is nothing to show it with.</returns>
    bool TryInitializeHierarchy(Context context, Transform parent);
}
