using System.Numerics;
using Zeltrove;

namespace QuarnBuildingModule;

/// <summary>
/// The price tag of a plot, which shows how much has been paid. It stays within the free screen area, and fades when its plot is out of sight.
/// </summary>
public sealed class BuildingMarkerController(ObjectPool<BuildingMarkerController> pool, Context context)
    : BaseMarkerController<FollowingMarkerHierarchy>(context)
{
    private const float PaleAlpha = 0.45f;
    private const float MarginPixels = 4;
    private const float FadeSeconds = 0.12f;

    /// <summary>Beyond this distance from the camera the marker shrinks with its plot, or neighbours would cover each other's price.</summary>
    private const float FullSizeDistance = 43;

    private bool isPale_;
    private float presence_;

    /// <summary>The centre of the plot at whose edge the marker hangs. When null, the plot is treated as a point.</summary>
    public Vector3? PlotCenter { get; set; }

    /// <summary>The plot's screen rectangle, in pixels.</summary>
    internal Rect PlotArea { get; private set; }

    /// <summary>Dims the marker, to show that the plot accepts no payment right now.</summary>
    public void SetPale(bool pale)
    {
        isPale_ = pale;
        UpdateAlpha();
    }

    public void ShowPayment() => hierarchy_.Jolt.OrNone()?.Play();

    /// <summary>Checks whether the plot's centre is on screen and not under a panel, and fades the marker in or out.</summary>
    /// <param name="free">The free area, with only the panels reserved so far.</param>
    internal void FindPlot(FreeArea free)
    {
        var center = PlotCenter ?? TargetPosition;
        PlotArea = FreeArea.Around(Camera, center, Vector3.Distance(center, TargetPosition));
        var middle = new Rect(PlotArea.Center.X, PlotArea.Center.Y, 0, 0).Grown(MarginPixels, MarginPixels);
        var isInSight = hierarchy_.Content.ActiveSelf && ScreenArea.Grown(PlotArea.Width / 4, 0).Overlaps(middle) && free.IsFree(middle);

        var step = Time.UnscaledDeltaTime / FadeSeconds;
        presence_ = Math.Clamp(presence_ + (isInSight ? step : -step), 0, 1);
        UpdateAlpha();
    }

    internal void KeepTo(FreeArea free)
    {
        if (presence_ == 0)
            return;

        // Not the sign's own rectangle on the screen, which swells at each payment.
        var size = ((RectTransform)hierarchy_.Content.Transform).Rect.Size * Node.WorldScale.X;
        var sign = new Rect(Node.Position.X - size.X / 2, Node.Position.Y - size.Y, size.X, size.Y);
        Dodge(free, sign.Grown(MarginPixels, MarginPixels), ScreenArea);
    }

    protected override Vector3 SetPosition(Vector3 target)
    {
        var screen = base.SetPosition(target);
        Node.LocalScale = new Vector3(FullSizeDistance / MathF.Max(screen.Z, FullSizeDistance));
        return screen;
    }

    protected override void OnSetup()
    {
        (PlotCenter, presence_) = (null, 0);
        SetPale(false);

        // The way to the base matters more than a price at the picture's edge.
        Node.SiblingIndex = 0;
    }

    protected override void OnRelease() => pool.Release(this);

    private void UpdateAlpha() => hierarchy_.Fade.OrNone()?.Alpha = presence_ * (isPale_ ? PaleAlpha : 1);
}
