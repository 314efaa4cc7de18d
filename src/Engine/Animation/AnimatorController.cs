namespace Quarn.Engine;

/// <summary>Clips, and the state machine that plays them. It holds no playback state, so animators can share it.</summary>
public class AnimatorController : EngineObject
{
    public AnimatorController(IEnumerable<AnimationClip> clips, params ControllerLayer[] layers)
    {
        ClipSlots = [.. clips];
        Layers = layers;
        foreach (ControllerState state in layers.SelectMany(layer => layer.States))
        {
            if (state.Points.Length == 0 || state.Points.Any(point => (uint)point.Clip >= ClipSlots.Length || !float.IsFinite(point.At)))
                throw new ArgumentException($"State \"{state.Name}\" plays none of the {ClipSlots.Length} clips.");
        }
    }

    public IReadOnlyList<AnimationClip> Clips => ClipSlots;

    public override long MemorySize => ClipSlots.Sum(clip => clip.MemorySize);

    internal AnimationClip[] ClipSlots { get; }

    internal ControllerLayer[] Layers { get; }
}
