using System.Numerics;

/// <summary>A health bar that faces the camera. It shows at each hit, lets the lost part drain away, and fades after a while.</summary>
public sealed class HPBillboard : IDisposable
{
    private const float DrainSeconds = 0.7f;
    private const float FadeSeconds = 0.5f;

    private readonly HPBillboardHierarchy hierarchy_;
    private readonly RentPool<DamageLabel> pool_;
    private readonly SceneObjectActivator activator_;
    private Sequence? fadeSequence_;
    private bool isInCover_;

    public HPBillboard(HPBillboardHierarchy hierarchy, RentPool<DamageLabel> pool)
    {
        hierarchy_ = hierarchy;
        pool_ = pool;
        activator_ = new SceneObjectActivator(hierarchy, instantApply: true);
        hierarchy.midground.Size = hierarchy.foreground.Size = Vector2.One;
        SetShieldActive(false);
        SetBarAlpha(0);
        SetLabelAlpha(hierarchy.damageLabel, 0);
        SetLabelAlpha(hierarchy.nameLabel, 0);
    }

    public bool HasName { get; private set; }

    /// <summary>True from <see cref="Show"/> until the bar has faded.</summary>
    public bool IsVisible { get; private set; }

    public static void SetImageAlpha(SpriteRenderer? renderer, float alpha) => renderer.OrNone()?.Color = renderer!.Color with { A = alpha };

    public void SetCamera(Camera camera) => hierarchy_.rotationConstraint.AddSource(new ConstraintSource(camera.Transform, 1));

    public void SetName(string? name)
    {
        if (hierarchy_.nameLabel.OrNone() is not { } label)
            return;
        HasName = !string.IsNullOrEmpty(name);
        if (HasName)
            label.Text = name!;
        SetLabelAlpha(label, HasName ? 1 : 0);
    }

    /// <param name="progress">The width of the filled part; 1 fills the frame.</param>
    /// <param name="duration">Seconds between the end of the draining and the start of the fading.</param>
    public void Show(float progress, float duration)
    {
        activator_.SetActive(true);
        hierarchy_.midground.Size = hierarchy_.foreground.Size;
        hierarchy_.foreground.Size = new Vector2(progress, 1);
        IsVisible = true;
        fadeSequence_?.Kill();
        SetBarAlpha(1);
        SetImageAlpha(hierarchy_.blueShieldMain, 1);
        SetShieldActive(false);

        fadeSequence_ = new Sequence(hierarchy_)
            .Append(hierarchy_.midground.WidthTo(progress, DrainSeconds).With(Ease.InOutQuint))
            .AppendInterval(duration)
            .Append(hierarchy_.background.FadeTo(0, FadeSeconds))
            .Join(hierarchy_.midground.FadeTo(0, 0))
            .Join(hierarchy_.foreground.FadeTo(0, FadeSeconds))
            .Join(hierarchy_.bossMarker.FadeTo(0, FadeSeconds));
        if (hierarchy_.blueShieldMain.OrNone() is { } shield)
            fadeSequence_.Join(shield.FadeTo(0, FadeSeconds));
        fadeSequence_.AppendCallback(OnFaded).OnKill(() => fadeSequence_ = null);
    }

    public void ShowDamage(float value, bool crit, bool isBoss)
    {
        hierarchy_.bossMarker.OrNone()?.SceneObject.SetActive(isBoss);
        SetShieldActive(false);
        if (hierarchy_.damageLabel.OrNone() is not { } template)
            return;

        // The constraint turns a new bar only at the end of the frame, and the number takes the bar's rotation now.
        if (hierarchy_.rotationConstraint.SourceCount > 0 && hierarchy_.rotationConstraint.GetSource(0).Target.OrNone() is { } camera)
            hierarchy_.Transform.Rotation = camera.Rotation;
        var label = pool_.Rent();
        label.pool = pool_;
        label.Show(template, (int)MathF.Round(value), crit);
    }

    public void Stop()
    {
        fadeSequence_?.Kill(complete: true);
        HasName = false;
        activator_.SetActiveSafe(false);
    }

    /// <summary>A mob in cover shows its shield in place of the boss marker.</summary>
    public void SetInCover(bool inCover)
    {
        isInCover_ = inCover;
        hierarchy_.bossMarker.SceneObject.SetActive(!inCover);
        SetShieldActive(inCover);
        SetImageAlpha(hierarchy_.blueShieldMain, 1);
    }

    public void Dispose() => activator_.Dispose();

    private static void SetLabelAlpha(Label? label, float alpha) => label.OrNone()?.Color = label!.Color with { A = alpha };

    private void SetShieldActive(bool active) => hierarchy_.blueShieldMain.OrNone()?.SceneObject.SetActive(active);

    private void SetBarAlpha(float alpha)
    {
        SetImageAlpha(hierarchy_.background, alpha);
        SetImageAlpha(hierarchy_.midground, alpha);
        SetImageAlpha(hierarchy_.foreground, alpha);
        SetImageAlpha(hierarchy_.bossMarker, alpha);
    }

    private void OnFaded()
    {
        IsVisible = false;
        if (!isInCover_)
            return;
        SetShieldActive(true);
        SetImageAlpha(hierarchy_.blueShieldMain, 1);
    }
}
