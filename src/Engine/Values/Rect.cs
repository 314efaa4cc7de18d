using System.Numerics;

namespace Quarn.Engine;

public readonly record struct Rect(float X, float Y, float Width, float Height)
{
    public float Right => X + Width;

    public float Top => Y + Height;

    public Vector2 Center => new(X + Width / 2, Y + Height / 2);

    public Vector2 Size => new(Width, Height);

    /// <summary>The left and lower edges belong to the rectangle, the right and upper ones don't.</summary>
    public bool Contains(Vector2 point) => point.X >= X && point.X < Right && point.Y >= Y && point.Y < Top;

    /// <summary>Edges that only touch don't count.</summary>
    public bool Overlaps(Rect other) => Right > other.X && other.Right > X && Top > other.Y && other.Top > Y;

    public Rect Moved(Vector2 shift) => this with { X = X + shift.X, Y = Y + shift.Y };

    /// <summary>Larger by so much on each side; smaller for negative amounts.</summary>
    public Rect Grown(float x, float y) => new(X - x, Y - y, Width + 2 * x, Height + 2 * y);
}
