using System.Globalization;
using System.Numerics;
using DynamicTweenAnimations;

/// <summary>A number that jumps off an enemy that was hit. It returns to its pool when it has faded.</summary>
public sealed class DamageLabel : IRollPoolItem
{
    public const string PresetName = "DamageTextTween";

    private const int FirstSortingOrder = 10;
    private const float NormalFontSize = 2.25f;
    private const float CritFontSize = 3;

    /// <summary>At this distance from the camera the font has its proper size on the screen: about 22 pixels of 900, once grown.</summary>
    private const float UnscaledDepth = 21;

    /// <summary>The colours of normal and critical hits. Null keeps the template's colour.</summary>
    public static Color? normalColor, critColor;

    private static int sortingOrder_ = FirstSortingOrder;

    public RentPool<DamageLabel>? pool;

    private Tween? damageTween_;
    private SceneObject? instance_;
    private SceneObject container_ = CreateContainer();
    private Label label_ = null!;

    public void Show(Label source, int value, bool crit)
    {
        StopTween();
        if (!instance_.Exists())
            CopyTemplate(source);

        label_.Color = ((crit ? critColor : normalColor) ?? label_.Color) with { A = 1 };
        label_.FontSize = crit ? CritFontSize : NormalFontSize;
        label_.Text = value.ToString(CultureInfo.InvariantCulture);
        label_.Gradient = new CornerColors(Color.White, Color.White, Color.White, Color.White);
        Place(source.Transform);

        // The newest number lies on top.
        instance_!.GetComponent<Renderer>()?.SortingOrder = sortingOrder_;
        sortingOrder_ = sortingOrder_ == int.MaxValue - 1 ? FirstSortingOrder : sortingOrder_ + 1;

        damageTween_ = (LoadPreset() ?? CreateTween()).OnKill(OnTweenEnded);
        damageTween_.Play();
    }

    public void Release() => pool?.Release(this);

    public void OnRelease()
    {
        StopTween();
        container_.OrNone()?.SetActive(false);
    }

    public void Dispose() => EngineObject.Destroy(container_.OrNone());

    [ResetsStatics]
    private static void ResetStatics() => (sortingOrder_, normalColor, critColor) = (FirstSortingOrder, null, null);

    private static SceneObject CreateContainer()
    {
        var container = new SceneObject("DamageLabelContainer");
        container.SetActive(false);
        return container;
    }

    private void StopTween()
    {
        var running = damageTween_;
        damageTween_ = null;
        running?.Kill();
    }

    /// <summary>Called when the tween has finished, or was killed with the label's objects when the level was left.</summary>
    private void OnTweenEnded()
    {
        if (damageTween_ is not null)
            Release();
    }

    /// <summary>Instantiates the label, again if needed: the pool outlives a level, and its labels' objects are destroyed with the level's scene.</summary>
    private void CopyTemplate(Label source)
    {
        container_ = container_.OrNone() ?? CreateContainer();
        label_ = EngineObject.Instantiate(source, container_.Transform);
        instance_ = label_.SceneObject;
    }

    private void Place(Transform source)
    {
        var container = container_.Transform;
        (container.Position, container.Rotation) = (source.Position, source.Rotation);
        container.SetAsLastSibling();

        // The camera draws back as the pit grows, and numbers have to stay readable.
        container.LocalScale = new Vector3(Camera.Main is { } camera ? MathF.Max(1, camera.WorldToScreen(source.Position).Z) / UnscaledDepth : 1);
        container_.SetActive(true);

        var node = label_.Transform;
        (node.LocalPosition, node.LocalRotation, node.LocalScale) = (Vector3.Zero, Quaternion.Identity, Vector3.One);
    }

    /// <summary>Reloads the tween preset for each number while the developer switch is on. Returns null when it is off, or the preset is unusable.</summary>
    private Sequence? LoadPreset()
    {
        if (!DynamicTweenConstructorDeveloperSettings.reloadTween || !DynamicTweenConstructor.TryLoadFromResources(label_.Transform, PresetName, out var preset))
            return null;
        if (preset.HasTweens)
            return preset.sequence;
        preset.sequence!.Kill();
        return null;
    }

    private Sequence CreateTween()
    {
        var node = label_.Transform;
        var clear = Color.White with { A = 0 };

        // In the container's units, so that numbers spread as widely on the screen at any distance of the camera.
        node.LocalPosition = Vector3.UnitX * RandomSource.Global.Range(-0.5f, 0.5f);
        var tilt = RandomSource.Global.Value() * 40 - 20;
        return new Sequence(label_)
            .Insert(0, node.LocalMoveTo(Axis.Y, 1.1f, 0.7f).With(Ease.OutQuart))
            .Insert(0, node.ScaleTo(2, 0.7f))
            .Insert(0, node.LocalRotateTo(new Vector3(0, 0, tilt), Turn.Shortest, 2).With(Ease.OutQuad))
            .Insert(0.7f, node.LocalMoveTo(Axis.Y, 0.3f, 2))
            .Insert(1.5f, label_.GradientCornerTo(2, clear, 0.5f))
            .Insert(1.5f, label_.GradientCornerTo(3, clear, 0.5f))
            .Insert(1.7f, label_.GradientCornerTo(0, clear, 0.5f))
            .Insert(1.7f, label_.GradientCornerTo(1, clear, 0.5f));
    }
}
