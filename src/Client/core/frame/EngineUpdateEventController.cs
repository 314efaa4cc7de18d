namespace ObrelEngine.Infrastructure;

/// <summary>Turns the engine's callbacks into events on the bus of its own context.</summary>
[MultipleInstances]
public sealed class EngineUpdateEventController : ContextInstance
{
    private SceneObject sceneObject_ = null!;

    protected override void OnInit()
    {
        sceneObject_ = new SceneObject("EngineUpdateEvent" + context.name);
        Scenes.Keep(sceneObject_);
        sceneObject_.AddComponent<EngineUpdateEventComponent>().SetContext(context);
    }

    // At once, so that a context which ends in the middle of a frame hears no more of it.
    protected override void OnDispose() => EngineObject.DestroyNow(sceneObject_);
}
