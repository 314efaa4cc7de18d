namespace SystemUI;

[Placeholder("loading screen")]
public sealed class UILoadingScreen : ContextInstance
{
    private const int inFrontOfAll = 1000;

    private SceneObject screen_ = null!;
    private Label label_ = null!;

    public void SetLoadingText(string text) => label_.Text = text;

    protected override void OnInit()
    {
        screen_ = SceneObject.Create<RectTransform>("LoadingScreen");
        Scenes.Keep(screen_);
        screen_.AddComponent<CanvasScaler>();
        screen_.AddComponent<Canvas>().SortingOrder = inFrontOfAll;

        label_ = SceneObject.Create<RectTransform>("Text", screen_.Transform).AddComponent<Label>();
        label_.Alignment = Alignment.Center;
        label_.FontSize = 72;

        UpdateVisibility();
        context.events.Subscribe<LoadingStatusChangedEvent>(UpdateVisibility);
    }

    protected override void OnDispose() => EngineObject.Destroy(screen_);

    private void UpdateVisibility() => screen_.SetActive(LoadingStatusChangedEvent.IsLoading);
}
