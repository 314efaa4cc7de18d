using System.Collections;

namespace Quarn.Engine;

/// <summary>Behaviour of a scene object. Only the callbacks that a type overrides are ever called.</summary>
public abstract class Component : EngineObject
{
    [Stored] private bool enabled = true;
    private SceneObject? sceneObject;

    public SceneObject SceneObject
    {
        get
        {
            ThrowIfDestroyed();
            return sceneObject ?? throw new InvalidOperationException($"{GetType().Name} has no scene object yet. Make it with AddComponent.");
        }
    }

    public Transform Transform => SceneObject.Transform;

    public bool Enabled
    {
        get
        {
            ThrowIfDestroyed();
            return enabled;
        }

        set
        {
            ThrowIfDestroyed();
            if (enabled == value)
                return;
            enabled = value;
            SyncEnabled();
        }
    }

    /// <summary>The scene object without a check, also after destruction.</summary>
    internal SceneObject Owner => sceneObject!;

    /// <summary>Awake has run.</summary>
    internal bool IsAwake { get; private set; }

    /// <summary>Enabled on an active object: between OnEnable and OnDisable.</summary>
    internal bool IsRunning { get; private set; }

    internal bool HasStarted { get; private set; }

    internal bool HasRoutines { get; set; }

    internal ComponentTraits Traits => field ??= ComponentTraits.Of(GetType());

    internal override string Description => sceneObject == null ? GetType().Name : $"{sceneObject.Path} ({GetType().Name})";

    private protected override EngineObject NameHolder => sceneObject ?? base.NameHolder;

    /// <summary>Starts a coroutine. Its first step runs inside the call, later ones once a frame.</summary>
    public Routine StartRoutine(IEnumerator steps)
    {
        ThrowIfDestroyed();
        return Routines.Start(this, steps);
    }

    public void StopRoutine(Routine? routine) => routine?.Stop();

    /// <summary>Runs once after a scene or template was read, not for each copy.</summary>
    protected internal virtual void OnValidate() { }

    protected internal virtual void Awake() { }

    protected internal virtual void OnEnable() { }

    protected internal virtual void Start() { }

    protected internal virtual void FixedUpdate() { }

    protected internal virtual void Update() { }

    protected internal virtual void LateUpdate() { }

    protected internal virtual void OnGui() { }

    protected internal virtual void OnDisable() { }

    protected internal virtual void OnDestroy() { }

    /// <summary>The object, or one above it, was moved to another parent.</summary>
    protected internal virtual void OnParentChanged() { }

    protected internal virtual void OnFocus(bool focused) { }

    protected internal virtual void OnPause(bool paused) { }

    protected internal virtual void OnQuit() { }

    protected internal virtual void OnTriggerEnter(Collider other) { }

    protected internal virtual void OnTriggerExit(Collider other) { }

    protected internal virtual void OnRootMotion() { }

    /// <summary>
    /// For engine components: called after a file has filled the stored fields, bypassing the properties. Corrects values that those would reject.
    /// </summary>
    internal virtual void FieldsRead() { }

    /// <summary>For engine components: enabled on an active object. Runs before <see cref="OnEnable"/>, which belongs to subclasses.</summary>
    internal virtual void Entered() { }

    /// <summary>For engine components: the reverse of <see cref="Entered"/>. Runs after <see cref="OnDisable"/>.</summary>
    internal virtual void Left() { }

    /// <summary>For engine components: what <see cref="OnParentChanged"/> is for subclasses.</summary>
    internal virtual void ParentChanged() { }

    /// <summary>For engine components: called just before destruction, whether the component was ever awake or not.</summary>
    internal virtual void Removed() { }

    internal void Attach(SceneObject owner) => sceneObject = owner;

    internal void WakeUp()
    {
        if (IsAwake || IsDestroyed || !SceneObject.ActiveInHierarchy)
            return;
        IsAwake = true;
        Callbacks.ComponentAwoke(this);
        Callbacks.Call(this, ComponentCallbacks.Awake, static component => component.Awake());
    }

    /// <summary>Calls OnEnable or OnDisable if the enabled flag or the object's activity has changed. Harmless when nothing has.</summary>
    internal void SyncEnabled()
    {
        bool runs = enabled && IsAwake && !IsEnding && SceneObject.ActiveInHierarchy;
        if (runs == IsRunning)
            return;
        IsRunning = runs;
        if (runs)
        {
            Callbacks.ComponentEntered(this);
            Callbacks.Guard(this, static component => component.Entered());
            Callbacks.Call(this, ComponentCallbacks.OnEnable, static component => component.OnEnable());
        }
        else
        {
            Callbacks.ComponentLeft(this);
            Callbacks.Call(this, ComponentCallbacks.OnDisable, static component => component.OnDisable());
            Callbacks.Guard(this, static component => component.Left());
        }
    }

    internal void RunStart()
    {
        HasStarted = true;
        Callbacks.Call(this, ComponentCallbacks.Start, static component => component.Start());
    }

    internal override void DestroySelf()
    {
        if (this is Transform)
            throw new InvalidOperationException($"{Description} cannot go alone. Destroy its scene object.");
        Finish();
    }

    /// <summary>Calls OnDisable and OnDestroy; afterwards the component is gone.</summary>
    internal void Finish()
    {
        if (IsEnding)
            return;
        IsEnding = true;
        SyncEnabled();
        if (IsAwake)
        {
            Callbacks.Call(this, ComponentCallbacks.OnDestroy, static component => component.OnDestroy());
            Callbacks.ComponentGone(this);
        }

        if (HasRoutines)
            Routines.StopAll(this);
        Callbacks.Guard(this, static component => component.Removed());
        Owner.Forget(this);
        MarkDestroyed();
    }
}
