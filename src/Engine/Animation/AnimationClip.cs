namespace Quarn.Engine;

/// <summary>A named event that a clip raises at a given time.</summary>
/// <param name="Time">Seconds from the start of the clip.</param>
/// <param name="NeedsReceiver">It is an error when no component takes the event.</param>
public record struct ClipEvent(string Name, float Time, bool NeedsReceiver = true);

/// <summary>
/// A keyframe animation. It finds nodes by name below an animator, and moves them relative to their rest pose: the one in which the animator first
/// met them.
/// </summary>
public sealed class AnimationClip : EngineObject
{
    public AnimationClip(string name, float length, bool loops = false, float rootSpeed = 0, params ClipTrack[] tracks)
    {
        if (!(length > 0) || !float.IsFinite(length) || !float.IsFinite(rootSpeed))
            throw new ArgumentException($"Clip \"{name}\" has length {length} and root speed {rootSpeed}; both have to be finite, the length above 0.");
        Name = name;
        Length = length;
        Loops = loops;
        RootSpeed = rootSpeed;
        Tracks = tracks;
    }

    public float Length { get; }

    public bool Loops { get; }

    /// <summary>The root motion's forward speed in units per second, for a figure of scale 1.</summary>
    public float RootSpeed { get; }

    /// <summary>The clip's events. The getter returns the array itself, not a copy.</summary>
    public ClipEvent[] Events { get; set; } = [];

    public override long MemorySize => Tracks.Sum(track => (long)track.Poses.Length * NodePose.Bytes);

    internal ClipTrack[] Tracks { get; }

    /// <summary>The normalised time, from 0 to 1, of a state that has run for so many clip lengths.</summary>
    internal float ShareAt(double laps) => (float)(Loops ? laps - Math.Floor(laps) : Math.Min(laps, 1));

    /// <summary>Adds the events from one time (inclusive) to another (exclusive). Each is added once, however many loops lie between.</summary>
    internal void CollectEvents(double fromLaps, double toLaps, List<ClipEvent> passed)
    {
        foreach (ClipEvent raised in Events)
        {
            double at = raised.Time / Length;
            bool isPassed = Loops
                ? at + Math.Ceiling(fromLaps - at) < toLaps
                : fromLaps < 1 && at >= fromLaps && (at < toLaps || toLaps >= 1);
            if (isPassed)
                passed.Add(raised);
        }
    }
}
