namespace ObrelEngine.Infrastructure;

/// <summary>Lets a scene object be released like any other disposable.</summary>
public sealed class DisposableSceneObject(SceneObject sceneObject) : IDisposable
{
    public void Dispose() => EngineObject.Destroy(sceneObject);
}
