namespace UIActionsBusModule;

/// <summary>A button on the actions bus. Whoever registered it disposes it together with its screen.</summary>
public abstract class ActionsBusElement(ActionsBusController controller, string elementId) : IDisposable
{
    public readonly string elementId = elementId;

    /// <summary>Whether it may act; set while it is registered.</summary>
    public Predicate<ActionsBusElement>? checkEnabled;

    /// <summary>Of what the button stands for, 0 for nothing in particular.</summary>
    public int inGameId;

    /// <summary>Heeds the soft locks.</summary>
    public bool lockable = true;

    protected readonly ActionsBusController controller_ = controller;

    public bool Disposed { get; private set; }

    public abstract SceneObject? SceneObject { get; }

    public override string? ToString() => Disposed ? "Disposed ActionsBusElement" : base.ToString();

    public virtual void Dispose()
    {
        if (Disposed)
            return;
        checkEnabled = null;
        OnDispose();
        Disposed = true;
        controller_.Remove(this);
    }

    /// <summary>Acts as if it had been clicked, whatever is locked.</summary>
    public abstract void TryInvoke();

    protected abstract void OnDispose();
}
