/*
 * Lends out pooled price and target markers by id, and lays them out again at each camera move.
 * FollowCamera attaches the layout to the mover once a camera has loaded, and looks up the HUD and
 * the pit's rim. Each pass reserves the panels first, then places the prices, then the target
 * markers, because every step must avoid what the earlier ones reserved. A marker leaves the
 * collections through the Released handler that was added with it, so releasing it is enough to
 * remove it.
 */
using System.Numerics;
using QuarnGameBase;
using UIModule;
using Uimodule;
using Zeltrove;

namespace QuarnBuildingModule;

/// <summary>Provides the pooled markers of a level and moves them with the camera. None is drawn while a window is open.</summary>
public sealed class MarkersManager : SharedObjectWithDisposeFlagCheck
{
    internal readonly Dictionary<int, BuildingMarkerController> buildingMarkers = [];
    internal readonly Dictionary<int, TargetMarkerController> targetMarkers = [];

    /// <summary>The active target markers, farthest first.</summary>
    private readonly List<TargetMarkerController> activeTargetMarkers_ = [];

    /// <summary>The screen rectangles covered by the HUD and by the markers placed so far, in pixels.</summary>
    private readonly List<Rect> busyAreas_ = [];
    /// <summary>
    /// Refilled by PlacePrices in each pass; the target markers then use it with plots, pit and
    /// prices already reserved.
    /// </summary>
    private readonly FreeArea freeArea_ = new();

    private QuarnCameraController cameraController_ = null!;
    private ObjectPool<BuildingMarkerController> buildingMarkersPool_ = null!;
    private ObjectPool<TargetMarkerController> targetMarkersPool_ = null!;
    private CameraMover? cameraMover_;
    private Transform? hud_;
    private PitRim? rim_;

    /// <summary>Adds a plot's price marker, replacing any that the plot already has.</summary>
    public BuildingMarkerController AddBuildingMarker(int iconId, int id, Vector3? staticPosition, Action? onClick, string? textColor)
    {
        // Releasing the old marker runs its handler, which frees the id; otherwise the Add below
        // would throw on the duplicate key.
        buildingMarkers.GetValueOrDefault(id)?.Release();
        var marker = buildingMarkersPool_.Get();
        marker.SetIcon(iconId);
        marker.SetTextColor(textColor);
        marker.Setup(new FollowingMarkerData { StaticPosition = staticPosition, ClickCallback = onClick });
        // Release clears the handlers, so a reused marker needs a new one for its new id.
        marker.Released += () => buildingMarkers.Remove(id);
        buildingMarkers.Add(id, marker);
        return marker;
    }

    /// <summary>Adds a target marker. Returns null if one with this id already exists.</summary>
    public TargetMarkerController? AddTargetMarker(
        int id, Vector3? staticPosition, Action? onClick, string? textColor, string? iconColor, bool hasHpBar, int iconId)
    {
        if (targetMarkers.ContainsKey(id))
            return null;
        var marker = targetMarkersPool_.Get();
        marker.SetTextColor(textColor);
        marker.SetIconColor(iconColor);
        marker.SetIcon(iconId);
        marker.Setup(new FollowingMarkerData { StaticPosition = staticPosition, ClickCallback = onClick, hasHpBar = hasHpBar });
        marker.Released += () =>
        {
            targetMarkers.Remove(id);
            activeTargetMarkers_.Remove(marker);
        };
        targetMarkers.Add(id, marker);
        activeTargetMarkers_.Add(marker);
        // Larger Z comes first, so 30 precedes 10. CountIntersections relies on this order, which
        // is set only when a marker is added.
        activeTargetMarkers_.StableSort(static (a, b) => b.TargetPosition.Z.CompareTo(a.TargetPosition.Z));
        return marker;
    }

    public void DestroyAllMarkers()
    {
        // Loops over a copy, because each Release removes its marker from the dictionaries.
        foreach (var marker in (BaseMarkerController[])[.. buildingMarkers.Values, .. targetMarkers.Values])
            marker.Release();
    }

    /// <summary>Does nothing: markers are always enabled.</summary>
    public void Enable(bool value)
    {
    }

    /// <summary>Does nothing: markers are updated whenever the camera moves.</summary>
    public void UpdateVisibleMarkers()
    {
    }

    protected override void Initialize()
    {
        cameraController_ = GetSharedObject<QuarnCameraController>();
        // The lambda reads the pool field when it runs, so the pool must not create a marker
        // before this assignment is done.
        buildingMarkersPool_ = new(() => AddDisposable(new BuildingMarkerController(buildingMarkersPool_, context)));
        targetMarkersPool_ = new(() => AddDisposable(new TargetMarkerController(targetMarkersPool_, context)));
        Subscribe(() => cameraController_.CameraLoaded += FollowCamera, () => cameraController_.CameraLoaded -= FollowCamera);
        Subscribe(context.events.Subscribe<GlobalWindowsEvent>(HideBehindWindows));
    }

    /// <summary>
    /// Clears the collections without releasing the markers, so no Released handler runs here.
    /// </summary>
    protected override void OnDispose()
    {
        LeaveCamera();
        buildingMarkers.Clear();
        targetMarkers.Clear();
        activeTargetMarkers_.Clear();
    }

    private void FollowCamera()
    {
        // The event may come again with another camera; without this the old mover would stay
        // subscribed.
        LeaveCamera();
        cameraMover_ = cameraController_.CameraMover;
        if (cameraMover_.Exists())
            cameraMover_.OnCameraMoved += UpdateVisibleMarkers;
        hud_ = Scenes.FindFirst<MainCanvas>(includeInactive: true)?.GetParent(WidgetLayer.MiddleWidget);
        rim_ = Scenes.FindFirst<PitRim>();
    }

    private void LeaveCamera()
    {
        if (cameraMover_.Exists())
            cameraMover_.OnCameraMoved -= UpdateVisibleMarkers;
        cameraMover_ = null;
    }

    private void HideBehindWindows()
    {
        foreach (var marker in buildingMarkers.Values)
            marker.SetHidden(GlobalWindowsEvent.AnyWindowOpen);
        foreach (var marker in activeTargetMarkers_)
            marker.SetHidden(GlobalWindowsEvent.AnyWindowOpen);
    }

    private void UpdateVisibleMarkers(Vector3 position)
    {
        // Setup shows a new marker's widget even while a window is open, so the hiding is applied
        // again here.
        HideBehindWindows();
        if (GlobalWindowsEvent.AnyWindowOpen || !cameraController_.Camera.Exists())
            return;

        FindBusyAreas();
        PlacePrices(cameraController_.Camera);
        for (var i = 0; i < activeTargetMarkers_.Count; i++)
        {
            var marker = activeTargetMarkers_[i];
            marker.IntersectionsCount = marker.AreasIntersectionsCount = 0;
            marker.SetupMarker();
            if (!marker.IsVisible)
                continue;
            marker.IntersectionsCount = CountIntersections(i);
            marker.CalculatePositionsWithIntersections(marker.IntersectionsCount);
            // By now the list holds the panels and the squares of earlier target markers. The
            // marker's own square is added only afterwards, so that it does not have to avoid
            // itself.
            marker.LeaveAreas(busyAreas_);
            busyAreas_.Add(marker.Square);
            marker.KeepTo(freeArea_);
        }
    }

    /// <summary>Places the price markers so that they avoid the panels, all plots, the pit and each other.</summary>
    private void PlacePrices(Camera camera)
    {
        freeArea_.Clear();
        foreach (var panel in busyAreas_)
            freeArea_.Take(panel);
        // All plots are checked while only panels are reserved. If plot areas were taken in this
        // loop, a plot overlapping an earlier one could count as covered and its price would fade
        // out.
        foreach (var marker in buildingMarkers.Values)
        {
            marker.SetupMarker();
            marker.FindPlot(freeArea_);
        }

        foreach (var marker in buildingMarkers.Values)
            freeArea_.Take(marker.PlotArea);
        if (rim_.Exists())
            freeArea_.TakeEllipse(FreeArea.Around(camera, rim_.Transform.Position, rim_.OuterRadius));
        // Each visible price reserves its spot, so later ones give way to earlier ones. Fully
        // faded prices reserve nothing.
        foreach (var marker in buildingMarkers.Values)
            marker.KeepTo(freeArea_);
    }

    /// <summary>Returns the marker's stacking index: one more than that of the last earlier marker that wanted the same place, or 0.</summary>
    private int CountIntersections(int index)
    {
        var marker = activeTargetMarkers_[index];
        // Searches backwards so that stacks keep growing: of three markers at one place, the first
        // gets 0, the second 1, and the third meets the second and gets 2. A search from the front
        // would give the third 1 as well. Original positions are compared, since stacked markers
        // have already moved.
        for (var i = index - 1; i >= 0; i--)
        {
            var other = activeTargetMarkers_[i];
            if (other.IsVisible && marker.Overlaps(other.SquareAt(other.OriginalPosition)))
                return other.IntersectionsCount + 1;
        }

        return 0;
    }

    private void FindBusyAreas()
    {
        busyAreas_.Clear();
        // Only direct, active children of the HUD layer count. Without a HUD the list stays empty
        // and no panel is avoided.
        for (var i = 0; hud_.Exists() && i < hud_.ChildCount; i++)
            if (hud_.GetChild(i) is RectTransform { SceneObject.ActiveInHierarchy: true } widget)
                busyAreas_.Add(widget.PixelRect);
    }
}
