/// <summary>Owns the tutorial's arrows over objects. An arrow is removed with its object, or with the level at the latest.</summary>
public sealed class ObjectPointerManager : SharedObjectWithDisposeFlagCheck
{
    private readonly Dictionary<Transform, ObjectPointerController> pointerMap_ = [];
    private TemplateHolder? templateHolder_;

    /// <summary>The objects that have an arrow over them.</summary>
    public IReadOnlyCollection<Transform> Targets => pointerMap_.Keys;

    /// <summary>Adds an arrow over the target, unless the target is inactive or already has one.</summary>
    public void AddPointerToObject(Transform? target)
    {
        if (!ObjectPointerController.CanPointAt(target) || pointerMap_.ContainsKey(target))
            return;
        templateHolder_ = templateHolder_.OrNone() ?? Scenes.FindFirst<TemplateHolder>();
        if (templateHolder_.OrNone()?.ObjectPointerHierrachy.OrNone() is not { } template)
            return;
        pointerMap_.Add(target, new ObjectPointerController(
            context, EngineObject.Instantiate(template), target, _ => RemovePointerOnTarget(target)));
    }

    public void RemovePointerOnTarget(Transform target)
    {
        if (!pointerMap_.Remove(target, out var pointer))
            return;
        pointer.Dispose();
        if (pointer.Hierrachy.Exists())
            EngineObject.Destroy(pointer.Hierrachy.SceneObject);
    }

    protected override void Initialize() =>
        Subscribe(GetSharedObject<ScenesManager>().OnSceneLoaded, RemoveAllPointers, SceneLoadedOrder.Pointers);

    protected override void OnDispose() => RemoveAllPointers();

    private void RemoveAllPointers()
    {
        foreach (var target in pointerMap_.Keys.ToArray())
            RemovePointerOnTarget(target);
    }
}
