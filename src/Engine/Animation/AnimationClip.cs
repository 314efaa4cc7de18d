namespace Quarn.Engine;

/// <param name="Time">Seconds from the start of the clip.</param>
/// <param name="NeedsReceiver">It is an error when no component takes the event.</param>
public record struct ClipEvent(string Name, float Time, bool NeedsReceiver = true);

/// <summary>Moves nodes, found by their names below an animator, away from the placement in which the animator first met them.</summary>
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

    /// <summary>Units a second by which the clip carries a figure of scale 1 forward.</summary>
    public float RootSpeed { get; }

    /// <summary>Reading gives the list itself.</summary>
    public ClipEvent[] Events { get; set; } = [];

    public override long MemorySize => Tracks.Sum(track => (long)track.Poses.Length * NodePose.Bytes);

    internal ClipTrack[] Tracks { get; }

    /// <summary>Where in the clip, from 0 to 1, a state is that has run for so many lengths.</summary>
    internal float ShareAt(double laps) => (float)(Loops ? laps - Math.Floor(laps) : Math.Min(laps, 1));

    /// <summary>Adds the events from one point up to, but without, another. Each comes once, however many laps lie between.</summary>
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
