using System.Numerics;

namespace Quarn.Engine;

/// <summary>The position and size of a navigation grid. Cells are numbered row by row; 2D points hold X and Z of the world.</summary>
/// <param name="AgentRadius">The margin that the grid keeps around all obstacles.</param>
internal readonly record struct NavFrame(Vector2 Corner, int Columns, int Rows, float Height, float AgentRadius)
{
    private const float CellSize = NavMeshData.CellSize;

    /// <summary>A point that is moved into a cell stays this far inside, or rounding would give it to the neighbour.</summary>
    private const float Inset = 0.002f;

    public int Count => Columns * Rows;

    public static Vector2 Flat(Vector3 point) => new(point.X, point.Z);

    public Vector3 ToWorld(Vector2 point) => new(point.X, Height, point.Y);

    /// <summary>Converts a point to cell coordinates, counted from the corner.</summary>
    public Vector2 ToCells(Vector2 point) => (point - Corner) / CellSize;

    /// <summary>The cell that holds the point; for a point outside, the nearest cell at the border.</summary>
    public (int Column, int Row) CellNear(Vector2 point)
    {
        var place = Vector2.Clamp(ToCells(point), Vector2.Zero, new Vector2(Columns - 1, Rows - 1));
        return ((int)place.X, (int)place.Y);
    }

    public Vector2 MiddleOf(int cell) => MiddleOf(cell % Columns, cell / Columns);

    public Vector2 MiddleOf(int column, int row) => Corner + new Vector2(column + 0.5f, row + 0.5f) * CellSize;

    public Vector2 MoveInto(int column, int row, Vector2 point)
    {
        var (middle, half) = (MiddleOf(column, row), new Vector2(CellSize / 2 - Inset));
        return Vector2.Clamp(point, middle - half, middle + half);
    }

    public void Block(bool[] free, NavCircle circle)
    {
        float reach = circle.Radius + AgentRadius;
        var (first, last) = (CellNear(circle.Center - new Vector2(reach)), CellNear(circle.Center + new Vector2(reach)));
        for (int row = first.Row; row <= last.Row; row++)
        {
            for (int cell = row * Columns + first.Column; cell <= row * Columns + last.Column; cell++)
                free[cell] &= Vector2.DistanceSquared(MiddleOf(cell), circle.Center) >= reach * reach;
        }
    }
}
