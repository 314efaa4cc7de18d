/// <summary>Collects requests to show or hide an object and carries out the last one when asked.</summary>
public sealed class SceneObjectActivator : IDisposable
{
    public readonly SceneObject sceneObject;
    public readonly bool instantApply;

    /// <summary>Logs every request and every change.</summary>
    public bool log;

    private bool pendingActive_;

    public SceneObjectActivator(Component component, bool instantApply) : this(component.SceneObject, instantApply)
    {
    }

    public SceneObjectActivator(SceneObject sceneObject, bool instantApply)
    {
        this.sceneObject = sceneObject;
        this.instantApply = instantApply;
        Active = pendingActive_ = sceneObject.ActiveSelf;
    }

    /// <summary>The state that was applied last.</summary>
    public bool Active { get; private set; }

    public bool Dirty => pendingActive_ != Active;

    public void SetActive(bool active)
    {
        pendingActive_ = active;
        if (instantApply)
            Apply();
        else if (log)
            Log.Info("SetActive pending {0} for {1}", active, sceneObject.Name);
    }

    /// <summary>Requests the state, unless the object has been destroyed.</summary>
    public void SetActiveSafe(bool active)
    {
        if (sceneObject.Exists())
            SetActive(active);
    }

    public void Apply()
    {
        if (!Dirty)
            return;
        Active = pendingActive_;
        if (log)
            Log.Info("SetActive apply {0} for {1}", Active, sceneObject.Name);
        sceneObject.SetActive(Active);
    }

    public void Dispose() => EngineObject.DestroyNow(sceneObject);
}
