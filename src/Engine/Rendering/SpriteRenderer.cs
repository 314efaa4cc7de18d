/*
 * Draws one sprite as a flat rectangle in its object's local XY plane, from a quad list kept
 * between frames. The setters only mark that list as outdated; Collect rebuilds it when needed and
 * hands it to the draw list. Moving the object needs no rebuild, since only the bounds go through
 * the transform.
 */
using System.Numerics;

namespace Quarn.Engine;

/// <summary>A sprite in the world: sliced if it has a border, else stretched. It reads the right way round when it is turned like the camera.</summary>
public sealed class SpriteRenderer : Renderer
{
    private const float UnitsPerPixel = 0.01f;

    private readonly QuadList quads = new();
    [Stored] private Sprite? sprite = null;
    [Stored] private Color color = Color.White;
    [Stored] private Vector2 size = Vector2.One;
    private Material? usedMaterial;
    private bool isBuilt;

    public Sprite? Sprite
    {
        get => sprite.OrNone();
        set
        {
            // Compared before the assignment; &= keeps an earlier change pending when an equal
            // value follows.
            isBuilt &= sprite == value;
            sprite = value;
        }
    }

    public Color Color
    {
        get => color;
        set
        {
            isBuilt &= color == value;
            color = value;
        }
    }

    /// <summary>In units of the object.</summary>
    public Vector2 Size
    {
        get => size;
        set
        {
            isBuilt &= size == value;
            size = value;
        }
    }

    public override Bounds Bounds
    {
        get
        {
            var area = Area;
            return Place(new Bounds(new Vector3(area.Center, 0), new Vector3(area.Size, 0)), Transform.LocalToWorld);
        }
    }

    /// <summary>
    /// Puts the pivot at the object's origin: pivot (0.5, 0) with size (2, 1) spans (-1, 0) to (1,
    /// 1).
    /// </summary>
    private Rect Area => Sprite is { Pivot: var pivot }
        ? new Rect(-pivot.X * size.X, -pivot.Y * size.Y, size.X, size.Y)
        : new Rect(-size.X / 2, -size.Y / 2, size.X, size.Y);

    internal override void Collect(DrawList target)
    {
        if (color.A <= 0 || !target.IsInView(Bounds))
            return;
        var material = SharedMaterials is [{ } own, ..] && own.Exists() ? own : QuadMaterials.Image;
        // Callers can write into the SharedMaterials array unnoticed by any setter, so the
        // material is compared here.
        if (!isBuilt || usedMaterial != material)
        {
            quads.Clear();
            ImageQuads.Sliced(quads, Area, Sprite, (Color32)color, material, UnitsPerPixel);
            usedMaterial = material;
            isBuilt = true;
        }

        target.Add(this, quads);
    }
}
