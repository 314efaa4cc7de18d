using System.Collections;

namespace Quarn.Engine;

/// <summary>Behaviour of a scene object. Only the callbacks that a type overrides are ever called.</summary>
public abstract class Component : EngineObject
{
    public SceneObject SceneObject => throw new NotImplementedException();

    public Transform Transform => throw new NotImplementedException();

    public bool Enabled { get; set; } = true;

    /// <summary>Takes the first step inside the call, later ones once a frame.</summary>
    public Routine StartRoutine(IEnumerator steps) => throw new NotImplementedException();

    public void StopRoutine(Routine? routine) => throw new NotImplementedException();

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

    protected internal virtual void OnParentChanged() { }

    protected internal virtual void OnFocus(bool focused) { }

    protected internal virtual void OnPause(bool paused) { }

    protected internal virtual void OnQuit() { }

    protected internal virtual void OnTriggerEnter(Collider other) { }

    protected internal virtual void OnTriggerExit(Collider other) { }

    protected internal virtual void OnRootMotion() { }
}
