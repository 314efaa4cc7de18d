using System.Numerics;

namespace Quarn.Engine;

/// <summary>The pointer as the developer GUI sees it, in pixels from the upper left corner, and who owns it: the GUI or the game.</summary>
internal sealed class GuiPointer
{
    // Where controls and areas lay when they were drawn last.
    private readonly List<Rect> covered = [];
    private int held;

    public Vector2 Position { get; private set; }

    public bool IsDown { get; private set; }

    public bool WentDown { get; private set; }

    public bool WentUp { get; private set; }

    /// <summary>A press that begins over the GUI stays there until its end, wherever it moves, and so does one that begins in the game.</summary>
    public bool IsOwned { get; private set; }

    /// <summary>Runs once a frame, before anybody asks for the pointer.</summary>
    public void Follow()
    {
        Position = new Vector2(Input.PointerPosition.X, Screen.Height - 1 - Input.PointerPosition.Y);
        bool wasDown = IsDown;
        IsDown = Input.Device.ButtonHeld(0);
        (WentDown, WentUp) = (IsDown && !wasDown, wasDown && !IsDown);
        if (WentUp || wasDown && IsDown)
            return;
        IsOwned = false;
        foreach (var area in covered)
            IsOwned |= area.Contains(Position);
    }

    public void BeginPass() => covered.Clear();

    public void Cover(Rect area) => covered.Add(area);

    /// <summary>Follows a press on a control. Answers whether it has ended inside.</summary>
    public bool Press(int control, Rect area, out bool isHeld)
    {
        bool isOver = area.Contains(Position);
        if (WentDown && isOver)
            held = control;
        isHeld = held == control && IsDown;
        return WentUp && held == control && isOver;
    }

    /// <summary>Whoever was pressed may not have been drawn again.</summary>
    public void EndPass()
    {
        if (!IsDown)
            held = 0;
    }
}
