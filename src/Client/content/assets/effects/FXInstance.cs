/// <summary>One pooled copy of an effect. It outlives the scene in which it was made.</summary>
public sealed class FXInstance(SceneObject? instance, SceneObject? container) : IRollPoolItem
{
    /// <summary>None for an effect that shows nothing.</summary>
    public readonly SceneObject? sceneObject = instance;

    /// <summary>Its particle systems start by themselves when it is switched on.</summary>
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
