using System.Numerics;
using AudioModule;
using FxcontentModule;
using ObrelBundles;
using ObrelEngine.Infrastructure;
using ObrelEngine.Infrastructure.FileSystem;
using ObrelEngine.Utils;

/// <summary>Plays one effect with its sound, any number of times at once, from a pool of instances.</summary>
public sealed class FXController : IDisposable
{
    private const float ShortestSeconds = 2;
    private const float ZeroScaleSquared = 1e-10f;

    private readonly EngineTimerManager timeManager_;
    private readonly AudioManager audioManager_;
    private readonly FileHolder? fileHolder_;
    private readonly RentPool<FXInstance> effectsPool_;
    private readonly SceneObject? container_;
    private readonly List<EngineTimer> activeTimers_ = [];
    private readonly List<ParticleSystem> particleSystems_ = [];

    /// <param name="file">Null for an effect that is only a sound.</param>
    public FXController(EffectsEntry entry, FileHolder? file, Context context, SceneObject? container)
    {
        Entry = entry;
        fileHolder_ = file;
        container_ = container;
        HasAnchor = entry.Anchor.NotNull;
        AnchorName = entry.Anchor.Entry?.TechTitle;
        effectsPool_ = new RentPool<FXInstance>(Instantiate, 0);
        timeManager_ = context.GetSharedObject<EngineTimerManager>();
        audioManager_ = context.GetSharedObject<AudioManager>();
    }

    public EffectsEntry Entry { get; }

    public bool HasAnchor { get; }

    public string? AnchorName { get; }

    /// <summary>Rents an active instance, which is the caller's until it is released or the controller is reset.</summary>
    public FXInstance GetInstance()
    {
        var instance = effectsPool_.Rent();
        instance.OnGet();
        return instance;
    }

    public void ReleaseInstance(FXInstance instance) => effectsPool_.Release(instance);

    /// <summary>Plays the effect at the anchor's current position; it does not follow the anchor.</summary>
    public void PlayParticle(Transform anchor, object? sourceObject = null) =>
        PlayParticle(anchor.Position, anchor.Rotation, anchor.LocalScale, null, sourceObject);

    /// <param name="rotation">All zero for none.</param>
    /// <param name="scale">Multiplies the row's scale. All zero leaves it as it is.</param>
    /// <param name="duration">Seconds of game time. Without it, those of the longest particle system, and at least two.</param>
    /// <param name="sourceObject">What makes the sound.</param>
    /// <returns>What shows it, if anything does. It goes back to the pool as it is left.</returns>
    public SceneObject? PlayParticle(
        Vector3 position, Quaternion rotation = default, Vector3 scale = default, float? duration = null, object? sourceObject = null)
    {
        // An instance from before the bundle has arrived would stay in the pool, empty for good.
        var shown = fileHolder_ is { HasContent: true } ? Show(position, rotation, scale, duration) : null;
        TryPlaySound(sourceObject);
        return shown;
    }

    public void TryPlaySound(object? sourceObject)
    {
        if (Entry.SoundGroup.NotNull)
            audioManager_.PlaySound(new SoundArgs(Entry.SoundGroup.Id) { sourceObject = sourceObject });
    }

    /// <summary>Stops all playing instances and keeps them in the pool.</summary>
    public void Reset()
    {
        DisposeTimers();
        effectsPool_.ReleaseAll();
    }

    /// <summary>Stops and destroys all instances. The next play creates a new one.</summary>
    public void Dispose()
    {
        DisposeTimers();
        effectsPool_.Dispose();
    }

    private FXInstance Instantiate()
    {
        if (fileHolder_ is null || !RenderHierarchyUtils.TryInstantiate(fileHolder_, out var made))
            return new FXInstance(null, container_);
        made.Transform.LocalScale = Vector3.One * Entry.Scale;
        return new FXInstance(made, container_);
    }

    private SceneObject? Show(Vector3 position, Quaternion rotation, Vector3 scale, float? duration)
    {
        var instance = GetInstance();
        if (instance.sceneObject.OrNone() is not { } shown)
        {
            ReleaseInstance(instance);
            return null;
        }

        shown.Transform.Position = position;
        shown.Transform.Rotation = rotation;
        shown.Transform.LocalScale = (scale.LengthSquared() < ZeroScaleSquared ? Vector3.One : scale) * Entry.Scale;
        ReleaseLater(instance, duration ?? GetDuration(shown));
        return shown;
    }

    private float GetDuration(SceneObject shown)
    {
        var seconds = ShortestSeconds;
        shown.GetComponentsInChildren(particleSystems_, includeInactive: true);
        foreach (var system in particleSystems_)
            seconds = MathF.Max(seconds, system.Duration);
        particleSystems_.Clear();
        return seconds;
    }

    private void ReleaseLater(FXInstance instance, float seconds)
    {
        var timer = timeManager_.SetTimer(seconds, enable: true);
        timer.TimeMode = TimeMode.ScaledTime;
        timer.Subscribe(() =>
        {
            ReleaseInstance(instance);
            timer.Dispose();
            activeTimers_.Remove(timer);
        });
        activeTimers_.Add(timer);
    }

    private void DisposeTimers()
    {
        foreach (var timer in activeTimers_)
            timer.Dispose();
        activeTimers_.Clear();
    }
}
