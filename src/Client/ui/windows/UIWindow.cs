namespace Uimodule;

/// <summary>Base of all windows. A window is created when it is first opened, and then cached: closing only hides it.</summary>
public abstract class UIWindow : DisposableList, IUIWindow, IContextInstance
{
    public Context context = null!;

    public bool IsActive { get; private set; }

    public virtual void SetActive(bool active)
    {
        IsActive = active;
        OnSetActive(active);
        if (active)
            OnEnable();
        else
            OnDisable();
    }

    public abstract void Instantiate();

    public virtual void Init(Context context) => this.context = context;

    protected abstract void OnSetActive(bool active);

    protected virtual void OnEnable()
    {
    }

    protected virtual void OnDisable()
    {
    }
}
