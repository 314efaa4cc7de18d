using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Newtonsoft.Json;
using static DynamicTweenAnimations.DynamicTweenValueName;

namespace DynamicTweenAnimations;

/// <summary>Builds a paused sequence from a tween preset, so that an animation can be edited as data. The caller plays and kills it.</summary>
public sealed class DynamicTweenConstructor
{
    private static readonly TextColorGradientController colorGradientController_ = new();

    /// <summary>The JSON settings, with type names off: a preset is plain data and cannot name a type to be created.</summary>
    private static readonly JsonSerializerSettings format_ = new() { TypeNameHandling = TypeNameHandling.None };

    /// <summary>The sequence. The first parse creates it, and later ones add to it until it has ended.</summary>
    public Sequence? sequence;
    public SequenceSettings? sequenceSettings;

    /// <summary>A callback that may change each tween's settings, after the key frames were filled in.</summary>
    public Action<TweensSettings>? customFilter;

    private readonly Dictionary<string, Action> callbacks_ = [];
    private readonly Dictionary<string, float> keyFrames_ = [];
    private readonly UIDynamicTweenAlphaController alphaController_ = new();

    /// <summary>True once a tween was built. False for a preset whose tweens were all skipped.</summary>
    public bool HasTweens { get; private set; }

    /// <summary>
    /// Loads a preset. Returns false if the resource is missing, empty or without tweens, and also, after reporting it, if it cannot be parsed.
    /// </summary>
    public static bool TryLoadFromResources(Transform transform, string path, [NotNullWhen(true)] out DynamicTweenConstructor? constructor)
    {
        constructor = null;
        if (Resources.LoadText(path) is not { Length: > 0 } text)
            return false;
        constructor = new DynamicTweenConstructor();
        try
        {
            if (Read(text) is not { tweens.Length: > 0 } settings)
                return false;
            constructor.Parse(transform, settings);
            return true;
        }
        catch (JsonException exception)
        {
            Exc.Report(ExcMap.CONTENT_MISSING_DATA, $"Tween preset \"{path}\" cannot be read", null, null, exception);
            return false;
        }
    }

    /// <exception cref="JsonException">The text is not a valid preset.</exception>
    public static SequenceSettings Read(string rawJson) => JsonConvert.DeserializeObject<SequenceSettings>(rawJson, format_) ?? new SequenceSettings();

    /// <summary>Adds a callback that runs at the key frame of this name, in the presets that are parsed afterwards.</summary>
    public void AddCallback(string key, Action callback) => callbacks_[key] = callback;

    public Sequence Parse(Transform root, string rawJson) => Parse(root, Read(rawJson));

    /// <summary>Adds the preset's tweens to the sequence. A tween that cannot be built is reported and skipped.</summary>
    public Sequence Parse(Transform root, SequenceSettings settings)
    {
        sequenceSettings = settings;
        if (sequence is not { IsAlive: true })
            sequence = new Sequence(root);
        sequence.Pause();

        keyFrames_.Clear();
        foreach (var keyFrame in settings.keyframes ?? [])
            if (keyFrame?.name is { } name)
                keyFrames_[name] = keyFrame.moment;

        foreach (var tween in settings.tweens ?? [])
        {
            try
            {
                Build(root, tween);
            }
            catch (Exception exception)
            {
                Exc.Report(ExcMap.CONTENT_MISSING_DATA, null, null, null, exception);
            }
        }

        foreach (var (key, callback) in callbacks_)
            if (keyFrames_.TryGetValue(key, out var moment))
                sequence.InsertCallback(moment, callback);
        return sequence;
    }

    private static Transform FindTarget(Transform root, string? path) =>
        string.IsNullOrEmpty(path)
            ? root
            : root.Find(path.Replace('.', '/')) ?? throw new InvalidOperationException($"\"{root.Name}\" has no descendant \"{path}\".");

    private static float Draw(TweensSettings settings) => settings.random is { } most ? RandomSource.Global.Value() * most : 0;

    private static Tween? VectorTween(Transform target, TweensSettings settings)
    {
        if (settings is not { x: { } x, y: { } y, z: { } z })
            return null;
        var end = new Vector3(x + Draw(settings), y + Draw(settings), z + Draw(settings));
        return settings.valueName switch
        {
            POSITION => target.MoveTo(end, settings.duration),
            LOCAL_POSITION => target.LocalMoveTo(end, settings.duration),
            SCALE or LOCAL_SCALE => target.ScaleTo(end, settings.duration),
            ROTATION or EULER_ANGLES => target.RotateTo(end, Turn.AddedInWorld, settings.duration),

            // In spite of these names it is the world rotation; presets rely on that.
            LOCAL_ROTATION or LOCAL_ANGLES or LOCAL_EULER_ANGLES => target.RotateTo(end, Turn.Shortest, settings.duration),
            _ => null,
        };
    }

    /// <summary>Tweens one axis of a vector; the other two keep whatever value they have at each moment.</summary>
    private static Tween? ComponentTween(Transform target, TweensSettings settings, Axis axis, float? given)
    {
        if (given is not { } end)
            return null;
        return settings.valueName switch
        {
            POSITION => Over(() => target.Position, value => target.Position = value),
            LOCAL_POSITION => Over(() => target.LocalPosition, value => target.LocalPosition = value),
            SCALE or LOCAL_SCALE => Over(() => target.LocalScale, value => target.LocalScale = value),
            ROTATION or EULER_ANGLES => Over(() => target.EulerAngles, value => target.EulerAngles = value),
            LOCAL_ROTATION or LOCAL_ANGLES or LOCAL_EULER_ANGLES => Over(() => target.LocalEulerAngles, value => target.LocalEulerAngles = value),
            _ => null,
        };

        Tween Over(Func<Vector3> get, Action<Vector3> set) =>
            Tween.To(target, () => get()[(int)axis], value => set(get().WithElement((int)axis, value)), end + Draw(settings), settings.duration);
    }

    private void Build(Transform root, TweensSettings settings)
    {
        settings.valueName = settings.valueName?.ToLowerInvariant();
        settings.start = keyFrames_.GetValueOrDefault(settings.startKey ?? "", settings.start);
        settings.duration = keyFrames_.GetValueOrDefault(settings.durationKey ?? "", settings.duration);
        customFilter?.Invoke(settings);

        // Checked before any tween exists: one that is not in the sequence would play by itself.
        if (settings.ease is { } ease && !Enum.IsDefined(ease))
            throw new InvalidOperationException($"There is no ease {ease}.");
        if (!float.IsFinite(settings.start + settings.duration))
            throw new InvalidOperationException($"A tween cannot start at {settings.start} and last {settings.duration} seconds.");
        var target = FindTarget(root, settings.hierarchy);
        if (VectorTween(target, settings) is { } whole)
        {
            AddTweener(whole, settings);
        }
        else if (settings.alpha is { } alpha)
        {
            AddTweener(alphaController_.Handle(target, alpha, settings.duration), settings);
        }
        else if (settings.colorGradient is { } gradient)
        {
            AddTween(colorGradientController_.Handle(target, gradient, settings.duration), settings);
        }
        else if (settings.fov is { } fov && target.SceneObject.GetComponent<Camera>() is { } camera)
        {
            AddTweener(camera.FieldOfViewTo(fov, settings.duration), settings);
        }
        else
        {
            AddTweener(ComponentTween(target, settings, Axis.X, settings.x), settings);
            AddTweener(ComponentTween(target, settings, Axis.Y, settings.y), settings);
            AddTweener(ComponentTween(target, settings, Axis.Z, settings.z), settings);
        }
    }

    /// <summary>Adds a single-value tween. Only those support "from", which plays from the given value to the current one.</summary>
    private void AddTweener(Tween? tween, TweensSettings settings) => AddTween(settings.from ? tween?.From() : tween, settings);

    private void AddTween(Tween? tween, TweensSettings settings)
    {
        if (tween is null)
            return;
        tween.With(settings.ease ?? Ease.Linear);
        sequence!.Insert(settings.start, settings.relative ? tween.Relative() : tween);
        HasTweens = true;
    }
}
