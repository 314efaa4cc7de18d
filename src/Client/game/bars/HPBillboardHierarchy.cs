/// <summary>The bar over an enemy that was hit. Its coloured parts grow from the left; a width of 1 fills the frame.</summary>
public sealed class HPBillboardHierarchy : Component
{
    [Stored] public RotationConstraint rotationConstraint = null!;
    [Stored] public SpriteRenderer background = null!;

    /// <summary>The trailing bar, which shows the health that was just lost.</summary>
    [Stored] public SpriteRenderer midground = null!;
    [Stored] public SpriteRenderer foreground = null!;
    [Stored] public SpriteRenderer bossMarker = null!;
    [Stored] public SpriteRenderer? blueShieldMain = null;

    /// <summary>The template that is copied for each damage number.</summary>
    [Stored] public Label? damageLabel = null;
    [Stored] public Label? nameLabel = null;

    /// <summary>The empty plates, and the lines that cut the bar into plates. They fade with the background.</summary>
    [Stored] public SpriteRenderer[] trim = [];

    protected override void LateUpdate()
    {
        foreach (var part in trim)
            HPBillboard.SetImageAlpha(part, background.Color.A);
    }
}
