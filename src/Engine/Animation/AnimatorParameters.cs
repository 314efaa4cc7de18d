namespace Quarn.Engine;

/// <summary>The values that an animator was given, by the hashes of their names. One that was never set is 0.</summary>
internal sealed class AnimatorParameters
{
    private readonly Dictionary<int, float> values = [];

    /// <summary>The frame in which each trigger was set.</summary>
    private readonly Dictionary<int, int> triggers = [];

    public float GetFloat(int id) => values.TryGetValue(id, out float value) ? value : 0;

    public void SetFloat(int id, float value) => values[id] = float.IsFinite(value) ? value : 0;

    public bool GetTrigger(int id) => triggers.TryGetValue(id, out int frame) && frame == Time.FrameCount;

    public void SetTrigger(int id) => triggers[id] = Time.FrameCount;

    /// <summary>Consumes a trigger and returns whether it was set. One that was set after the last frame's animators had run still counts.</summary>
    public bool TakeTrigger(int id) => triggers.Remove(id, out int frame) && frame >= Time.FrameCount - 1;
}
