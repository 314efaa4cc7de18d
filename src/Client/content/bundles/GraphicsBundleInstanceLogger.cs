/*
 * Writes one console line for each of four engine callbacks, with the object's path, id and active
 * flags; the copying step of an instantiation adds it to a new instance while logInstanceDisable
 * is set.
 */
namespace ObrelBundles;

/// <summary>Logs an instance's lifecycle, to find out why it has vanished.</summary>
public sealed class GraphicsBundleInstanceLogger : Component
{
    protected override void OnEnable() => Write("enabled");

    protected override void OnDisable() => Write("disabled");

    protected override void OnDestroy() => Write("destroy");

    protected override void OnParentChanged() => Write("TransformParentChanged");

    private void Write(string status) => EngineConsole.Write(
        $"GraphicsBundleInstance {SceneObjectUtils.GetFullPath(SceneObject)} {SceneObject.InstanceId}, {status}, "
        + $"activeSelf:{SceneObject.ActiveSelf}, activeInHierarchy:{SceneObject.ActiveInHierarchy}");
}
