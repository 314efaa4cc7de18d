namespace ObrelEngine.Infrastructure;

/// <summary>Wraps a scene object as an <see cref="IDisposable"/>.</summary>
public sealed class DisposableSceneObject(SceneObject sceneObject) : IDisposable
{
    public void Dispose() => EngineObject.Destroy(sceneObject);
}
