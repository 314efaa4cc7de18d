using System.Numerics;
using ObrelEngine;
using ObrelEngine.Utils;
using QuarnGameBase;
using QuarnGameContent;
using SpriteAtlasModule;
using UIModule;

namespace QuarnBuildingModule;

/// <summary>Base of the widgets that follow a position in the level. They are pooled: set up and released repeatedly.</summary>
public abstract class BaseMarkerController : DisposableList
{
    /// <summary>How fast a marker moves out of something's way, in screen heights per second.</summary>
    private const float DodgeSpeed = 1.3f;

    protected readonly Context context_;
    protected readonly QuarnSettingsEntry? quarnSettings_;
    protected FollowingMarkerData markerData_ = new();

    /// <summary>True when the marker has a static icon.</summary>
    protected bool isStatic_;

    private readonly IconsManager iconsManager_;
    private readonly QuarnCameraController cameraController_;
    private readonly FollowingMarkerHierarchy baseHierarchy_;
    private readonly Color ownTextColor_;
    private bool isActive_;
    private Vector2 dodge_;
    private int dodgedInFrame_ = int.MinValue;

    protected BaseMarkerController(Context context, FollowingMarkerHierarchy hierarchy)
    {
        context_ = context;
        baseHierarchy_ = hierarchy;
        ownTextColor_ = hierarchy.Text.Color;
        iconsManager_ = context.GetSharedObject<IconsManager>();
        cameraController_ = context.GetSharedObject<QuarnCameraController>();
        context.content!.GetSettings(out quarnSettings_);
    }

    /// <summary>Raised once when the marker is released. Its holder must drop it, because it will be reused. The handlers are then cleared.</summary>
    public event Action? Released;

    public bool IsActive => isActive_;

    public Vector3 TargetPosition => markerData_.GetTargetPosition();

    internal FollowingMarkerHierarchy Widget => baseHierarchy_;

    protected static Rect ScreenArea => new(0, 0, Screen.Width, Screen.Height);

    protected RectTransform Node => (RectTransform)baseHierarchy_.Transform;

    protected Camera Camera => cameraController_.Camera!;

    /// <param name="iconId">A row of "sprites"; 0 shows no icon.</param>
    public void SetIcon(int iconId)
    {
        isStatic_ = iconId > 0;
        if (!baseHierarchy_.StaticIcon.Exists())
            return;
        baseHierarchy_.StaticIcon.SceneObject.SetActive(isStatic_);
        if (isStatic_)
            iconsManager_.AssignIcon(iconId, baseHierarchy_.StaticIcon);
    }

    /// <param name="hex">Empty gives the template's own colour.</param>
    public void SetTextColor(string? hex) =>
        baseHierarchy_.Text.Color = string.IsNullOrEmpty(hex) ? ownTextColor_ : ColorUtils.HexToColorOrWhite(hex);

    public void SetText(string text) => baseHierarchy_.Text.Text = text;

    public void Setup(FollowingMarkerData data)
    {
        markerData_ = data;
        dodgedInFrame_ = int.MinValue;
        isActive_ = true;
        baseHierarchy_.SetActive(true);

        // Until the camera has told it where to stand.
        baseHierarchy_.Content.SetActive(false);
        Measure();
        OnSetup();
    }

    /// <summary>Hides and releases the marker. A second call does nothing.</summary>
    public void Release()
    {
        if (!isActive_)
            return;
        isActive_ = false;
        baseHierarchy_.SetActive(false);
        var released = Released;
        Released = null;
        released.SafeInvoke();
        OnRelease();
    }

    public void Update(int intersections)
    {
        if (isActive_)
            SetupMarker();
    }

    /// <summary>Moves the widget to its target's current screen position.</summary>
    public virtual void SetupMarker()
    {
        var screen = SetPosition(TargetPosition);

        // A place behind the camera would appear mirrored.
        baseHierarchy_.Content.SetActive(screen.Z > 0);
        MoveTo(screen);
    }

    /// <summary>Keeps the marker, but does not draw it.</summary>
    internal void SetHidden(bool hidden) => baseHierarchy_.SetActive(isActive_ && !hidden);

    /// <summary>Returns the widget's screen position in pixels, with the distance in front of the camera as Z.</summary>
    protected virtual Vector3 SetPosition(Vector3 target) => Camera.WorldToScreen(target);

    protected virtual void OnSetup()
    {
    }

    protected virtual void OnRelease()
    {
    }

    protected override void OnDispose()
    {
        if (baseHierarchy_.Exists())
            EngineObject.Destroy(baseHierarchy_.SceneObject);
    }

    protected void MoveTo(Vector3 screen) => Node.Position = screen with { Z = 0 };

    /// <summary>Moves the widget to the nearest free spot and reserves that. A widget that is already visible glides there.</summary>
    /// <param name="box">What the widget covers at its own place, in pixels.</param>
    private protected void Dodge(FreeArea free, Rect box, Rect limits)
    {
        var glides = dodgedInFrame_ == Time.FrameCount - 1;
        var goal = free.FindShift(box, limits, glides ? dodge_ : Vector2.Zero);
        var step = DodgeSpeed * Screen.Height * Time.UnscaledDeltaTime;
        var distance = Vector2.Distance(dodge_, goal);
        dodge_ = glides && distance > step ? Vector2.Lerp(dodge_, goal, step / distance) : goal;
        dodgedInFrame_ = Time.FrameCount;
        MoveTo(Node.Position + new Vector3(dodge_, 0));
        free.Take(box.Moved(goal));
    }

    /// <summary>Measures the widget again: its size in pixels changes with the window's.</summary>
    protected void Measure() => markerData_.SetHalfIconSize(Node.PixelRect.Width / 2);
}

/// <summary>A marker with a widget from the template of <typeparamref name="T"/>.</summary>
public abstract class BaseMarkerController<T> : BaseMarkerController where T : FollowingMarkerHierarchy
{
    protected readonly T hierarchy_;

    protected BaseMarkerController(Context context) : base(context, AddWidget(context)) => hierarchy_ = (T)Widget;

    /// <summary>Creates the widget. Markers belong to the level, so they are drawn below windows and HUD.</summary>
    private static T AddWidget(Context context) =>
        CanvasUtils.AddWidget<T>(context, WidgetLayer.BottomWidget, silent: false)
        ?? throw new InvalidOperationException($"A marker needs a main canvas and a template with {typeof(T).Name}.");
}
