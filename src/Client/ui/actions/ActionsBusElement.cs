namespace UIActionsBusModule;

/// <summary>A button on the actions bus. The code that registered it must dispose it together with its screen.</summary>
public abstract class ActionsBusElement(ActionsBusController controller, string elementId) : IDisposable
{
    public readonly string elementId = elementId;

    /// <summary>Returns whether the element may act. Set while it is registered.</summary>
    public Predicate<ActionsBusElement>? checkEnabled;

    /// <summary>The id of the game entity that the button represents; 0 for none.</summary>
    public int inGameId;

    /// <summary>Whether soft locks block this element.</summary>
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

    /// <summary>Simulates a click, ignoring all locks.</summary>
    public abstract void TryInvoke();

    protected abstract void OnDispose();
}
