using UIModule;
using Uimodule;

namespace QuarnGameUI;

/// <summary>A window that slides in from the bottom edge and back out. While it slides out it already counts as closed, and ignores clicks.</summary>
public abstract class GameWindow<T> : UIWindow<T> where T : UIBaseHierarchy
{
    private PlateTween? motion_;

    public override void Instantiate()
    {
        base.Instantiate();
        motion_ = PlateTween.Of(hierarchy_);
    }

    protected sealed override void OnSetActive(bool active)
    {
        motion_?.Stop();
        if (!active)
        {
            Leave();
            OnHidden();
            return;
        }

        // Everything stands in its place while the window fills itself.
        base.OnSetActive(true);
        motion_?.Rest();
        OnShown();
        if (IsActive)
            motion_?.PlayForward(null);
    }

    protected abstract void OnShown();

    protected virtual void OnHidden()
    {
    }

    /// <summary>Called when the closed window has slid off the screen.</summary>
    protected virtual void OnSlidOut()
    {
    }

    protected override void OnDispose() => motion_?.Dispose();

    private void Leave()
    {
        if (motion_ is null)
            Finish();
        else
            motion_.PlayBackwards(Finish);

        void Finish()
        {
            base.OnSetActive(false);
            OnSlidOut();
        }
    }
}
