using TemplatesManagement;

namespace SystemUI;

/// <summary>The overlay canvas above all scenes, with the widgets that exist from the first frame on. Later ones are drawn over earlier ones.</summary>
public sealed class UISystemCanvas : ContextInstance
{
    public UISystemCanvasHierarchy Hierarchy { get; private set; } = null!;

    public UISystemConfig Config { get; private set; } = null!;

    /// <summary>Instantiates the template on top of everything on the canvas.</summary>
    public T Add<T>(T template) where T : Component
    {
        var copy = EngineObject.Instantiate(template, Hierarchy.Transform);
        copy.SceneObject.Name = template.SceneObject.Name;
        return copy;
    }

    protected override void OnInit()
    {
        var templates = GetSharedObject<TemplatesManager>();
        templates.Load(TemplateHolders._SystemUITemplatesHolder);
        Hierarchy = templates.Instantiate<UISystemCanvasHierarchy>(TemplateNames.SystemCanvas);
        Scenes.Keep(Hierarchy.SceneObject);
        Config = ProjectConfigs.Get<UISystemConfig>()
            ?? throw new InvalidOperationException($"The resources hold no {nameof(UISystemConfig)}.");

        context.shared.Get<GameLoadObserver>();
        context.shared.Add<UILoadingScreen>();
        context.shared.Add<UIClientVersion>();
        context.shared.Add<MessageBroadcaster>();
        context.shared.Add<BroadcastMessagePresenter>();
        if (!CompileConstants.RETAIL)
            templates.Instantiate(TemplateNames.FrameCounter, null, Hierarchy.Transform);
    }

    protected override void OnDispose() => EngineObject.Destroy(Hierarchy.OrNone()?.SceneObject);
}
