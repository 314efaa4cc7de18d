using System.Numerics;

namespace Quarn.Engine;

/// <summary>What an animator skips while no camera sees its figure.</summary>
public enum AnimatorCulling
{
    Always,

    /// <summary>Time, events and root motion go on; the nodes stay as they are.</summary>
    Pose,

    Everything,
}

/// <summary>Plays the states of a controller on the nodes below it, and carries its own node forward by their root speed.</summary>
public sealed class Animator : Component
{
    [Stored] private AnimatorController? controller = null;
    [Stored] private float speed = 1;
    [Stored] private AnimatorCulling culling = AnimatorCulling.Always;
    [Stored] private bool applyRootMotion = false;

    private readonly AnimatorParameters parameters = new();
    private LayerPlayback[]? layers;
    private List<Renderer>? renderers;
    private BoundNodes? nodes;
    private Vector3 rootMotion;

    /// <summary>The controller that is played. Assigning another one starts its first states.</summary>
    public AnimatorController? Controller
    {
        get => controller.OrNone();
        set
        {
            if (controller != value)
                (controller, layers) = (value, null);
        }
    }

    public bool IsInitialized => IsAwake && Layers.Length > 0;

    /// <summary>The playback speed of clips, fades and root motion. Never below 0.</summary>
    public float Speed { get => speed; set => speed = value > 0 && float.IsFinite(value) ? value : 0; }

    public AnimatorCulling Culling { get => culling; set => culling = value; }

    public bool ApplyRootMotion { get => applyRootMotion; set => applyRootMotion = value; }

    /// <summary>During <see cref="Component.OnRootMotion"/>: where this frame's motion would put the node.</summary>
    public Vector3 RootPosition => Transform.Position + rootMotion;

    private LayerPlayback[] Layers => Controller is { } running ? layers ??= StartLayers(running) : [];

    /// <summary>The id of a parameter name: an FNV-1a hash, the same in every run.</summary>
    public static int Hash(string name)
    {
        uint hash = 2166136261;
        foreach (char letter in name)
            hash = (hash ^ letter) * 16777619;
        return (int)hash;
    }

    /// <summary>Switches to a state at once. An unknown state or layer changes nothing.</summary>
    /// <param name="offset">The fraction of the state that is skipped.</param>
    public void Play(string state, int layer = 0, float offset = 0) => Find(layer)?.Start(state, 0, offset);

    /// <inheritdoc cref="Play"/>
    /// <param name="share">How long the fade lasts, in lengths of the state that is being left.</param>
    public void CrossFade(string state, float share, int layer = 0, float offset = 0)
    {
        if (Find(layer) is { } playback)
            playback.Start(state, share * playback.Length, offset);
    }

    /// <summary>Advances the animation now, whether it is visible or not. With 0 seconds it only applies the pose again.</summary>
    public void Advance(float seconds) => Advance(seconds, writesNodes: true);

    /// <summary>Finds nodes and renderers again, after the figure was changed. The states go on.</summary>
    public void Rebind()
    {
        renderers = null;
        nodes?.Rebind();
    }

    public float GetFloat(int id) => parameters.GetFloat(id);

    public float GetFloat(string name) => GetFloat(Hash(name));

    public void SetFloat(int id, float value) => parameters.SetFloat(id, value);

    public void SetFloat(string name, float value) => SetFloat(Hash(name), value);

    public bool GetBool(int id) => GetFloat(id) != 0;

    public bool GetBool(string name) => GetBool(Hash(name));

    public void SetBool(int id, bool value) => SetFloat(id, value ? 1 : 0);

    public void SetBool(string name, bool value) => SetBool(Hash(name), value);

    /// <summary>True until a transition has used it, or the frame ends.</summary>
    public bool GetTrigger(int id) => parameters.GetTrigger(id);

    public bool GetTrigger(string name) => GetTrigger(Hash(name));

    public void SetTrigger(int id) => parameters.SetTrigger(id);

    public void SetTrigger(string name) => SetTrigger(Hash(name));

    public float GetLayerWeight(int layer) => Find(layer)?.Weight ?? 0;

    /// <summary>Sets a layer's blend weight, from 0 to 1. The first layer always has weight 1.</summary>
    public void SetLayerWeight(int layer, float weight)
    {
        if (layer > 0 && Find(layer) is { } playback)
            playback.Weight = weight > 0 ? MathF.Min(weight, 1) : 0;
    }

    internal static void RunAll()
    {
        using var lease = ListPool<Frustum>.Take(out List<Frustum> views);
        foreach (Camera camera in ComponentList<Camera>.Running)
            views.Add(new Frustum(camera.View.ToClip));
        foreach (Animator animator in ComponentList<Animator>.Running)
        {
            bool isSeen = animator.culling == AnimatorCulling.Always || animator.IsSeen(views);
            if (isSeen || animator.culling == AnimatorCulling.Pose)
                animator.Advance(Time.DeltaTime, writesNodes: isSeen);
        }
    }

    internal override void FieldsRead() => Speed = speed;

    private LayerPlayback[] StartLayers(AnimatorController running)
    {
        LayerPlayback[] started = [.. running.Layers.Select(layer => new LayerPlayback(layer, running.ClipSlots, parameters))];
        if (started is [var first, ..])
            first.Weight = 1;
        return started;
    }

    private LayerPlayback? Find(int layer) => (uint)layer < (uint)Layers.Length ? Layers[layer] : null;

    private bool IsSeen(List<Frustum> views)
    {
        if (renderers == null)
            SceneObject.GetComponentsInChildren(renderers = [], includeInactive: true);
        if (views.Count == 0 || renderers.Count == 0)
            return true;
        foreach (Renderer renderer in renderers)
        {
            foreach (Frustum view in views)
            {
                if (renderer.IsRunning && view.Touches(renderer.Bounds))
                    return true;
            }
        }

        return false;
    }

    private void Advance(float seconds, bool writesNodes)
    {
        LayerPlayback[] playing = Layers;
        if (playing.Length == 0)
            return;
        using var lease = ListPool<ClipEvent>.Take(out List<ClipEvent> events);
        float played = seconds * speed;
        foreach (LayerPlayback layer in playing)
        {
            layer.FollowTriggers();
            if (played > 0)
                layer.Advance(played, events);
        }

        if (writesNodes)
            Pose(playing);

        // Hooks divide by the length of the frame.
        if (applyRootMotion && seconds > 0)
            Move(playing[0].RootSpeed * played);
        foreach (ClipEvent passed in events)
            Raise(passed);
    }

    private void Pose(LayerPlayback[] playing)
    {
        nodes ??= new BoundNodes(Transform);
        foreach (LayerPlayback layer in playing)
            layer.AddTo(nodes);
        nodes.Write();
    }

    private void Move(float distance)
    {
        rootMotion = Transform.Forward * (distance * Transform.WorldScale.Z);
        bool isTaken = false;
        IReadOnlyList<Component> neighbours = Owner.Components;
        for (int i = 0; i < neighbours.Count; i++)
        {
            if (!neighbours[i].IsRunning || !neighbours[i].Traits.Has(ComponentCallbacks.OnRootMotion))
                continue;
            isTaken = true;
            Callbacks.Guard(neighbours[i], static component => component.OnRootMotion());
        }

        if (!isTaken)
            Transform.Position += rootMotion;
        rootMotion = Vector3.Zero;
    }

    private void Raise(ClipEvent passed)
    {
        bool isTaken = false;
        IReadOnlyList<Component> neighbours = Owner.Components;
        for (int i = 0; i < neighbours.Count && !IsDestroyed; i++)
            isTaken |= neighbours[i] is IClipEventReceiver && Tell(neighbours[i], passed.Name);
        if (!isTaken && passed.NeedsReceiver && !IsDestroyed)
            EngineConsole.Error($"{Description}: no component receives the clip event \"{passed.Name}\".");
    }

    private static bool Tell(Component receiver, string name)
    {
        try
        {
            return ((IClipEventReceiver)receiver).Receive(name);
        }
        catch (Exception exception)
        {
            EngineConsole.Exception(exception, receiver);
            return true;
        }
    }
}
