using System.Numerics;

namespace Quarn.Gallery;

/// <summary>How the sheets of an <see cref="InterfacePage"/> share an upright and a wide window.</summary>
/// <param name="UprightSize">The reference size of the canvas.</param>
/// <param name="CellOf">Takes a sheet's index and whether the window is wide; returns the sheet's part of the screen, from 0 to 1.</param>
internal sealed record PageLayout(Vector2 UprightSize, Vector2 WideSize, Func<int, bool, Rect> CellOf)
{
    /// <summary>Two columns in an upright window, three in a wide one.</summary>
    public static readonly PageLayout SixSheets = new(new Vector2(1080, 1920), new Vector2(1820, 1240), (index, isWide) =>
    {
        var (columns, rows) = isWide ? (3, 2) : (2, 3);
        return new Rect((float)(index % columns) / columns, (float)(rows - 1 - index / columns) / rows, 1f / columns, 1f / rows);
    });
}
