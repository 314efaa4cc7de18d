using ObrelEngine.Infrastructure;

namespace UIModule;

/// <summary>A progress bar that moves smoothly towards its value.</summary>
public sealed class ProgressIndicator : Component
{
    [Stored] internal Slider _slider = null!;

    /// <summary>The smoothing rate: the fraction of the remaining distance that is covered per second.</summary>
    [Stored] private float _speed = 5;
    [Stored] private float _value = 0;

    public void SetValue(float value, bool instante)
    {
        _value = value;
        if (instante)
            _slider.Value = value;
    }

    protected override void Update() =>
        _slider.Value += (_value - _slider.Value) * Math.Clamp(_speed * EngineEventInfo.deltaTime, 0, 1);
}
