namespace Uimodule;

/// <summary>Made at its first opening and kept. Closing hides it.</summary>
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
