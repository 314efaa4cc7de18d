using ObrelEngine;

namespace UIModule;

/// <summary>An object's show animation, played backwards to hide it. This base class completes at once.</summary>
public abstract class TweenPreset : IDisposable
{
    public event Action? OnPlayForwardComplete;

    public event Action? OnPlayBackwardsComplete;

    public virtual void Dispose()
    {
        OnPlayForwardComplete = null;
        OnPlayBackwardsComplete = null;
        OnDispose();
    }

    public virtual void PlayForward(Action? callback)
    {
        OnPlayForwardComplete.SafeInvoke();
        callback?.Invoke();
    }

    public virtual void PlayBackwards(Action? callback)
    {
        OnPlayBackwardsComplete.SafeInvoke();
        callback?.Invoke();
    }

    /// <summary>Jumps to the end of what is playing.</summary>
    public virtual void Stop()
    {
    }

    protected abstract void OnDispose();
}
