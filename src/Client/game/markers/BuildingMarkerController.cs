using System.Numerics;
using Zeltrove;

namespace QuarnBuildingModule;

/// <summary>Hangs at a plot and tells how much of its price is paid.</summary>
public sealed class BuildingMarkerController(ObjectPool<BuildingMarkerController> pool, Context context)
    : BaseMarkerController<FollowingMarkerHierarchy>(context)
{
    private const float paleAlpha = 0.45f;
    private const float marginPixels = 6;

    /// <summary>Farther from the camera it shrinks with its plot, or neighbours would cover each other's price.</summary>
    private const float fullSizeDistance = 43;

    /// <summary>Pale says that the plot takes nothing just now.</summary>
    public void SetPale(bool pale)
    {
        if (hierarchy_.Fade.Exists())
            hierarchy_.Fade.Alpha = pale ? paleAlpha : 1;
    }

    /// <summary>Stays whole while its place is in the picture, and then leaves with it.</summary>
    protected override Vector3 SetPosition(Vector3 target)
    {
        var screen = base.SetPosition(target);
        Node.LocalScale = new Vector3(fullSizeDistance / MathF.Max(screen.Z, fullSizeDistance));
        var reach = ((RectTransform)hierarchy_.Content.Transform).PixelRect.Width / 2 + marginPixels;
        var inside = MathF.Min(MathF.Max(screen.X, reach), Screen.Width - reach);
        return screen with { X = screen.X + Math.Clamp(inside - screen.X, -reach, reach) };
    }

    protected override void OnSetup()
    {
        SetPale(false);

        // The way to the base matters more than a price at the picture's edge.
        Node.SiblingIndex = 0;
    }

    protected override void OnRelease() => pool.Release(this);
}
