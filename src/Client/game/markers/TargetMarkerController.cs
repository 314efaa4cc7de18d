using System.Numerics;
using QuarnGameBase;
using Zeltrove;

namespace QuarnBuildingModule;

/// <summary>An off-screen indicator: while its target is out of sight, it sits at the screen's edge and shows the direction and distance.</summary>
public sealed class TargetMarkerController : BaseMarkerController<TargetMarkerHierarchy>
{
    /// <summary>Pixels at the top that no marker covers.</summary>
    private const float TopBand = 165;

    private readonly ObjectPool<TargetMarkerController> pool_;
    private readonly QuarnMobsManager mobsManager_;
    private readonly PlayerBaseModule playerBaseModule_;

    /// <summary>A cache of distance texts, by tenths of a metre. The distance changes in most frames, and comes back to the same values.</summary>
    private readonly Dictionary<int, string> distanceTexts_ = [];
    private PlayerBase? watchedBase_;
    private bool isVisible_;

    public TargetMarkerController(ObjectPool<TargetMarkerController> pool, Context context) : base(context)
    {
        pool_ = pool;
        mobsManager_ = context.GetSharedObject<QuarnMobsManager>();
        playerBaseModule_ = context.GetSharedObject<PlayerBaseModule>();
        AddDisposable(StopWatchingBase);
    }

    /// <summary>The marker's position at the screen's edge, before it moved to avoid others.</summary>
    public Vector3 OriginalPosition { get; private set; }

    public int IntersectionsCount { get; set; }

    /// <summary>How many occupied areas the marker has moved to avoid.</summary>
    public int AreasIntersectionsCount { get; set; }

    /// <summary>True when the target is off screen, so that the marker is shown.</summary>
    public bool IsVisible => isVisible_;

    /// <summary>The marker's screen rectangle, in pixels.</summary>
    public Rect Square => SquareAt(Node.Position);

    public void SetIconColor(string? hex)
    {
        if (hierarchy_.SpinningIcon.Exists())
            hierarchy_.SpinningIcon.Color = ColorUtils.HexToColorOrWhite(hex);
    }

    public override void SetupMarker()
    {
        Measure();
        var screen = SetPosition(TargetPosition);
        hierarchy_.Content.SetActive(isVisible_);
        if (!isVisible_)
            return;

        ShowDistance();
        MoveTo(screen);
        OriginalPosition = screen;
        TurnArrow();
    }

    /// <summary>Keeps this many markers' heights away from the upper and the lower edge.</summary>
    public void CalculatePositionsWithIntersections(int count)
    {
        if (count > 0)
            MoveTo(ClampToPicture(Node.Position, 2 * markerData_.HalfIconSize * count));
    }

    /// <summary>Moves up or down, towards the middle of the screen, until none of the areas covers it.</summary>
    internal void LeaveAreas(List<Rect> areas)
    {
        var half = markerData_.HalfIconSize;
        var goesUp = Node.Position.Y < Screen.Height / 2f;

        // It only moves one way, so it meets each area once at most.
        for (var round = 0; round < areas.Count && FindCover(areas) is { } area; round++)
        {
            MoveTo(Node.Position with { Y = goesUp ? area.Top + half + 1 : area.Y - half - 1 });
            AreasIntersectionsCount++;
        }
    }

    /// <summary>Moves the marker to avoid plots, their prices and the pit.</summary>
    internal void KeepTo(FreeArea free)
    {
        Dodge(free, Square, ScreenArea with { Height = Screen.Height - TopBand });
        TurnArrow();
    }

    internal Rect SquareAt(Vector3 middle)
    {
        var half = markerData_.HalfIconSize;
        return new Rect(middle.X - half, middle.Y - half, 2 * half, 2 * half);
    }

    internal bool Overlaps(Rect other) => Square.Overlaps(other);

    /// <summary>Returns the position at the screen's edge, or zero while the target is on screen.</summary>
    protected override Vector3 SetPosition(Vector3 target)
    {
        var place = GetValidTargetPosition(target);
        isVisible_ = Camera.WorldToViewport(place) is not { X: >= 0 and <= 1, Y: >= 0 and <= 1 };
        return isVisible_ ? ClampToPicture(Camera.WorldToScreen(place), 0) : Vector3.Zero;
    }

    protected override void OnSetup()
    {
        isVisible_ = false;
        hierarchy_.Slider.OrNone()?.SceneObject.SetActive(markerData_.hasHpBar);
        watchedBase_ = playerBaseModule_.PlayerBase;
        if (!watchedBase_.Exists())
            return;
        watchedBase_.OnHPChanged += OnHpChanged;
        OnHpChanged(watchedBase_.CurrentDurability, watchedBase_.MaxDurability);
    }

    protected override void OnRelease()
    {
        StopWatchingBase();
        pool_.Release(this);
    }

    private Rect? FindCover(List<Rect> areas)
    {
        foreach (var area in areas)
            if (Overlaps(area))
                return area;
        return null;
    }

    /// <summary>Clamps a position to the screen. In a window that is too small for both limits, the upper one wins.</summary>
    private Vector3 ClampToPicture(Vector3 screen, float inset)
    {
        var half = markerData_.HalfIconSize;
        return screen with
        {
            X = MathF.Min(MathF.Max(screen.X, half), Screen.Width - half),
            Y = MathF.Min(MathF.Max(screen.Y, half + inset), Screen.Height - TopBand - half - inset),
        };
    }

    /// <summary>Moves a position behind the camera to just in front of it, where its projection is not mirrored.</summary>
    private Vector3 GetValidTargetPosition(Vector3 target)
    {
        var forward = Camera.Transform.Forward;
        var ahead = Vector3.Dot(target - Camera.Transform.Position, forward);
        return ahead > 0 ? target : target - forward * ahead * 1.01f;
    }

    private void TurnArrow()
    {
        if (hierarchy_.SpinningIcon.OrNone()?.Transform is not { } arrow)
            return;
        var way = Camera.WorldToScreen(GetValidTargetPosition(TargetPosition)) - Node.Position;
        arrow.LocalEulerAngles = new Vector3(0, 0, float.RadiansToDegrees(MathF.Atan2(way.Y, way.X)) - 90);
    }

    private void ShowDistance()
    {
        if (mobsManager_.PlayerTransform.OrNone() is not { } player)
            return;
        var metres = Vector3.Distance(player.Position, TargetPosition) * (quarnSettings_?.MetersModifier ?? 1);
        var tenths = (int)MathF.Round(metres * 10);
        if (!distanceTexts_.TryGetValue(tenths, out var text))
            distanceTexts_.Add(tenths, text = Localisation.InDeviceFormat(tenths / 10f, "F1") + Localisation.Get("Quarn_Metres"));
        SetText(text);
    }

    private void OnHpChanged(int current, int max)
    {
        if (!markerData_.hasHpBar || max <= 0)
            return;
        hierarchy_.Slider.OrNone()?.Value = (float)current / max;
        hierarchy_.Alarm.OrNone()?.Show(watchedBase_!);
    }

    private void StopWatchingBase()
    {
        if (watchedBase_.Exists())
            watchedBase_.OnHPChanged -= OnHpChanged;
        watchedBase_ = null;
    }
}
