/// <summary>A short damped oscillation, with which objects and bars react to a hit.</summary>
internal struct Wobble
{
    private const float Seconds = 0.32f;
    private const float Swings = 1.5f;

    private float secondsLeft_;

    public void Start() => secondsLeft_ = Seconds;

    /// <summary>Advances the oscillation. Returns false while it is at rest.</summary>
    /// <param name="swing">From -1 to 1: highest at the start, and exactly 0 in the last step.</param>
    public bool Advance(float deltaSeconds, out float swing)
    {
        var isMoving = secondsLeft_ > 0;
        secondsLeft_ = MathF.Max(0, secondsLeft_ - deltaSeconds);
        var left = secondsLeft_ / Seconds;
        swing = left * MathF.Cos((1 - left) * Swings * MathF.Tau);
        return isMoving;
    }
}
