namespace UIModule;

/// <summary>
/// A UI element that HUD states show and hide. It is initialized at its first activation; then <see cref="OnEnable"/> and
/// <see cref="OnDisable"/> alternate. With a fade-out, hiding completes when the fade ends.
/// </summary>
public class UIElementController : DisposableList
{
    protected SceneObject? sceneObject_;
    protected TweenPreset? appearanceTween_;
    protected string? elementId_;
    protected bool inited_;

    /// <summary>The context in which the element is registered.</summary>
    public Context context = null!;

    /// <summary>The display mode that the current HUD state sets for this element.</summary>
    public string? mode;

    private readonly string? debugName_;

    public UIElementController()
    {
    }

    public UIElementController(SceneObject sceneObject, string elementId)
    {
        sceneObject_ = sceneObject;
        elementId_ = elementId;
        debugName_ = sceneObject.Name;
    }

    public bool IsActive { get; protected set; }

    public virtual string? ElementId => elementId_;

    public void SetContext(Context context)
    {
        this.context = context;
        OnSetContext();
        Reset();
    }

    /// <summary>Sets <see cref="IsActive"/> from the scene object's active state.</summary>
    public void Reset() => IsActive = sceneObject_.OrNone()?.ActiveSelf ?? false;

    public virtual void SetActive(bool state)
    {
        // Ends a running hide, so that its OnDisable comes before the next OnEnable.
        appearanceTween_?.Stop();
        if (state && !inited_)
        {
            OnInit();
            inited_ = true;
        }
        else if (IsActive == state)
        {
            return;
        }

        IsActive = state;
        if (state)
            Show();
        else
            Hide();
    }

    public void Update()
    {
        if (IsActive && inited_)
            OnUpdate();
    }

    public override string ToString() => "UIElementController for " + (debugName_ ?? ElementId);

    protected virtual void OnSetContext()
    {
    }

    protected virtual void OnInit()
    {
    }

    protected virtual void OnEnable()
    {
    }

    protected virtual void OnDisable()
    {
    }

    protected virtual void OnUpdate()
    {
    }

    protected override void OnDispose() => appearanceTween_?.Dispose();

    private void Show()
    {
        if (Disposed)
            return;
        if (sceneObject_.Exists())
        {
            sceneObject_.SetActive(true);
            appearanceTween_?.PlayForward(null);
        }

        OnEnable();
    }

    private void Hide()
    {
        if (appearanceTween_ is null)
            Deactivate();
        else if (sceneObject_.Exists())
            appearanceTween_.PlayBackwards(Deactivate);
    }

    private void Deactivate()
    {
        sceneObject_.OrNone()?.SetActive(false);
        OnDisable();
    }
}
