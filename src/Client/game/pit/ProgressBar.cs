/// <summary>A progress bar whose fill moves smoothly towards its value.</summary>
public sealed class ProgressBar : Component
{
    [Stored] internal Image indicator = null!;

    /// <summary>The smoothing rate: the fraction of the remaining distance that is covered per second.</summary>
    [Stored] internal float animationSpeed = 4;

    private float targetValue_;

    /// <param name="value">0 to 1.</param>
    /// <param name="instance">Jumps there at once.</param>
    public void SetValue(float value, bool instance)
    {
        targetValue_ = value;
        if (instance)
            indicator.FillAmount = value;
    }

    protected override void Update() =>
        indicator.FillAmount += (targetValue_ - indicator.FillAmount) * Math.Clamp(animationSpeed * Time.DeltaTime, 0, 1);
}
