/*
 * Activate sets the time and lets Update count; Update subtracts each frame's time, rewrites the
 * label, and calls Deactivate once the time falls below zero, which leaves the label showing "0".
 */
using System.Globalization;
using ObrelEngine.Infrastructure;

namespace UIModule;

/// <summary>Counts down in whole seconds.</summary>
public sealed class Timer : Component
{
    [Stored] internal Label _text = null!;
    [Stored] private bool _isActive = false;
    [Stored] private float _timer = 0;

    private int shown_;

    public void Activate(float time)
    {
        _text.SceneObject.SetActive(true);
        _timer = time;
        _isActive = true;
        // Seconds that reach the comparison in Update are not negative, so -1 makes the first
        // Update write the text.
        shown_ = -1;
        _text.Text = time.ToString(CultureInfo.InvariantCulture);
    }

    public void Deactivate()
    {
        _isActive = false;
        _timer = 0;
        _text.Text = "0";
    }

    protected override void Update()
    {
        if (!_isActive)
            return;
        _timer -= EngineEventInfo.deltaTime;
        if (_timer < 0)
        {
            Deactivate();
            return;
        }

        // A text is made only when another second begins.
        var seconds = (int)_timer;
        // The cast drops the fraction: 2.9 shows as 2, and the last second shows as 0.
        if (seconds == shown_)
            return;
        shown_ = seconds;
        _text.Text = seconds.ToString(CultureInfo.InvariantCulture);
    }
}
