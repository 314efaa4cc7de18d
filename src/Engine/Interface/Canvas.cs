using System.Numerics;

namespace Quarn.Engine;

public enum Alignment { UpperLeft, Upper, UpperRight, Left, Center, Right, LowerLeft, Lower, LowerRight }

public enum CanvasSpace { Screen, World }

[Placeholder("interface")]
public sealed class Canvas : Component
{
    public CanvasSpace Space { get; set; }

    public int SortingOrder { get; set; }

    /// <summary>Pixels for each reference unit.</summary>
    public float ScaleFactor => 1;
}

[Placeholder("interface")]
public sealed class CanvasScaler : Component
{
    public Vector2 ReferenceSize { get; set; } = new(1080, 1920);

    /// <summary>0 scales by width, 1 by height.</summary>
    public float MatchHeight { get; set; }
}

[Placeholder("interface")]
public sealed class CanvasGroup : Component
{
    public float Alpha { get; set; } = 1;

    public bool Interactable { get; set; } = true;

    public bool BlocksPointer { get; set; } = true;
}
