using System.Runtime.InteropServices;

namespace Quarn.Engine;

/// <summary>
/// The playback of one layer of one animator: the current state, and those that are still fading out. These go on playing and keep their proportions,
/// so a fade that interrupts another one begins with exactly what is shown.
/// </summary>
internal sealed class LayerPlayback
{
    private const float Invisible = 0.001f;

    private readonly ControllerLayer layer;
    private readonly AnimationClip[] clips;
    private readonly AnimatorParameters parameters;

    /// <summary>The current state is the last. The weights add up to 1.</summary>
    private readonly List<Playing> playing = new(4);
    private float fadeSecondsLeft;

    public LayerPlayback(ControllerLayer layer, AnimationClip[] clips, AnimatorParameters parameters)
    {
        this.layer = layer;
        this.clips = clips;
        this.parameters = parameters;
        Weight = layer.Weight;
        if (layer.States is [var first, ..])
            playing.Add(new Playing(first, 0, 1));
    }

    public float Weight { get; set; }

    public float RootSpeed
    {
        get
        {
            float speed = 0;
            foreach (Playing state in playing)
                speed += state.Weight * MixOf(state).RootSpeed;
            return speed;
        }
    }

    /// <summary>The length of the current state, in seconds.</summary>
    public float Length => playing.Count > 0 ? MixOf(playing[^1]).Length : 0;

    public void Start(string name, float fadeSeconds, float offset)
    {
        if (layer.Find(name) is not { } state)
            return;
        bool fades = fadeSeconds > 0 && float.IsFinite(fadeSeconds);
        if (fades)
            DropInvisible();
        else
            playing.Clear();
        fadeSecondsLeft = fades ? fadeSeconds : 0;
        playing.Add(new Playing(state, offset > 0 && float.IsFinite(offset) ? offset : 0, fades ? 0 : 1));
    }

    public void FollowTriggers()
    {
        foreach (TriggerTransition transition in layer.Transitions)
        {
            if (parameters.TakeTrigger(transition.TriggerId))
                Start(transition.State, transition.Seconds, 0);
        }
    }

    /// <param name="events">Receives the events that the clip with the greatest weight has passed.</param>
    public void Advance(float seconds, List<ClipEvent> events)
    {
        Fade(seconds);
        (AnimationClip? clip, float weight, double from, double to) leader = default;
        foreach (ref Playing state in CollectionsMarshal.AsSpan(playing))
        {
            ClipMix mix = MixOf(state);
            double before = state.Laps;
            state.Laps += seconds / mix.Length;
            float weight = state.Weight * MathF.Max(mix.Share, 1 - mix.Share);
            if (weight >= leader.weight)
                leader = (mix.Share > 0.5f ? mix.Second : mix.First, weight, before, state.Laps);
        }

        if (Weight > 0)
            leader.clip?.CollectEvents(leader.from, leader.to, events);
    }

    public void AddTo(BoundNodes nodes)
    {
        foreach (Playing state in playing)
        {
            ClipMix mix = MixOf(state);
            nodes.Add(mix.First, state.Laps, state.Weight * (1 - mix.Share));
            nodes.Add(mix.Second, state.Laps, state.Weight * mix.Share);
        }

        nodes.EndLayer(Weight);
    }

    private ClipMix MixOf(in Playing state) =>
        ClipMix.Of(state.State, clips, state.State.Points.Length > 1 ? parameters.GetFloat(state.State.ParameterId) : 0);

    private void Fade(float seconds)
    {
        if (playing.Count < 2)
            return;
        float kept = MathF.Max(0, 1 - seconds / fadeSecondsLeft);
        fadeSecondsLeft -= seconds;
        Span<Playing> states = CollectionsMarshal.AsSpan(playing);
        foreach (ref Playing state in states)
            state.Weight *= kept;
        states[^1].Weight += 1 - kept;
        if (kept == 0)
            playing.RemoveRange(0, playing.Count - 1);
    }

    /// <summary>Removes states whose weight is nearly 0, so that the list stays short when a fade is started in every frame.</summary>
    private void DropInvisible()
    {
        float dropped = 0;
        for (int i = playing.Count - 1; i >= 0; i--)
        {
            if (playing[i].Weight >= Invisible || playing.Count == 1)
                continue;
            dropped += playing[i].Weight;
            playing.RemoveAt(i);
        }

        CollectionsMarshal.AsSpan(playing)[^1].Weight += dropped;
    }

    /// <param name="Laps">How many lengths of its clips the state has run.</param>
    private record struct Playing(ControllerState State, double Laps, float Weight);
}
