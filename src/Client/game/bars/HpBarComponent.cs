using System.Numerics;
using QuarnGameBase;

/// <summary>Shows one enemy's health bar and damage numbers. The bar is made at the first hit, and is destroyed with the enemy.</summary>
public sealed class HpBarComponent(Context context, EnemyMobModel master) : IDisposable
{
    public const string TemplateName = "HPBillboard";

    private const float ShownSeconds = 3;
    private const float HeightWithoutAnchor = 2.5f;

    private HPBillboard? hpBillboard_;

    public void Show() => TryInit()?.Show((float)master.Health / Math.Max(1, master.MaxHealth), ShownSeconds);

    public void ShowDamage(float damage, bool crit) => TryInit()?.ShowDamage(damage, crit, isBoss: false);

    public void Hide() => hpBillboard_?.Stop();

    public void Dispose() => hpBillboard_?.Dispose();

    /// <summary>Returns the bar, creating it on first use. Returns null while the enemy has no view.</summary>
    private HPBillboard? TryInit()
    {
        if (hpBillboard_ is not null || master.Transform.OrNone() is not { } mob || Resources.Load<HPBillboardHierarchy>(TemplateName) is not { } template)
            return hpBillboard_;

        var anchor = master.MobViewController?.View?.GetAnchor("HPbarAnchor");
        var position = anchor?.Position ?? mob.Position + Vector3.UnitY * HeightWithoutAnchor * mob.LocalScale.Y;
        var hierarchy = EngineObject.Instantiate(template, position, Quaternion.Identity, mob);
        hierarchy.bossMarker.SceneObject.SetActive(false);

        // The bar of a large enemy is as large as any other.
        hierarchy.Transform.LocalScale *= (anchor?.LocalScale.Y ?? 1) / hierarchy.Transform.WorldScale.Y;
        if (Layers.Number("UI") is >= 0 and var layer)
            hierarchy.SceneObject.Layer = layer;

        DamageLabel.critColor = ColorUtils.HexToColor("FF3B00");
        DamageLabel.normalColor = ColorUtils.HexToColor("FFB800");
        hpBillboard_ = new HPBillboard(hierarchy, context.GetSharedObject<DamageLabelPoolHolder>().pool);
        if (context.GetSharedObject<QuarnCameraController>().Camera.OrNone() is { } camera)
            hpBillboard_.SetCamera(camera);
        hpBillboard_.SetName("Billboard");
        return hpBillboard_;
    }
}
