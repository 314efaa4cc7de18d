using System.Numerics;

/// <summary>The three squares of the screen into which the fingers of a hidden gesture go.</summary>
public sealed class DebugMultitouchMakeup(DebugInputType type)
{
    private const float Side = 0.2f;

    public readonly ToggleRect[] rects = [new(), new(), new()];
    public int lastWidth;

    /// <summary>The third square; the gesture needs a finger in it, too.</summary>
    public ToggleRect thirdRect => rects[2];

    /// <summary>Lays the squares out for the screen as it is now.</summary>
    public void Calc()
    {
        lastWidth = Screen.Width;
        int side = (int)(Math.Max(Screen.Width, Screen.Height) * Side);
        int right = Screen.Width - side;
        int center = (int)(right * 0.5f);
        int bottom = Screen.Height - side;
        (int X, int Y)[] corners = type switch
        {
            DebugInputType.LogReport => [(0, 0), (right, 0), (center, bottom)],
            DebugInputType.HideUi => [(0, bottom), (right, bottom), (center, 0)],
            DebugInputType.HideUiKeepSystem => [(0, 0), (0, bottom), (right, bottom)],
            _ => [(right, 0), (0, bottom), (right, bottom)],
        };
        for (var i = 0; i < rects.Length; i++)
            rects[i].rect = new Rect(corners[i].X, corners[i].Y, side, side);
    }

    public void Reset()
    {
        foreach (var square in rects)
            square.occupied = false;
    }
}

/// <summary>One square of a hidden gesture, and whether a finger is in it.</summary>
public sealed class ToggleRect
{
    /// <summary>In pixels from the upper left corner.</summary>
    public Rect rect;

    public bool occupied;
}
