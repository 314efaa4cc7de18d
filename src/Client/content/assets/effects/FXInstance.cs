/// <summary>One pooled copy of an effect. It outlives the scene in which it was made.</summary>
public sealed class FXInstance(SceneObject? instance, SceneObject? container) : IRollPoolItem
{
    /// <summary>Null for an effect without visuals.</summary>
    public readonly SceneObject? sceneObject = instance;

    /// <summary>Activates the instance; its particle systems then start by themselves.</summary>
    public void OnGet()
    {
        if (!sceneObject.Exists())
            return;
        sceneObject.SetActive(true);
        sceneObject.Transform.SetParent(container.OrNone()?.Transform, keepWorld: false);
        if (!container.Exists())
            Scenes.Keep(sceneObject);
    }

    public void OnRelease() => sceneObject.OrNone()?.SetActive(false);

    public void Dispose() => EngineObject.Destroy(sceneObject);
}
