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

    /// <summary>Whether the GUI captures the pointer. A press belongs to where it began, GUI or game, until its release, wherever it moves.</summary>
    public bool IsOwned { get; private set; }

    /// <summary>Updates position, button and capture. Runs once a frame, before anything reads the pointer.</summary>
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

    /// <summary>Tracks a press on a control. Returns true when it is released inside.</summary>
    public bool Press(int control, Rect area, out bool isHeld)
    {
        bool isOver = area.Contains(Position);
        if (WentDown && isOver)
            held = control;
        isHeld = held == control && IsDown;
        return WentUp && !Input.IsInterrupted && held == control && isOver;
    }

    /// <summary>Forgets the held control once the button is up: that control may not have been drawn again.</summary>
    public void EndPass()
    {
        if (!IsDown)
            held = 0;
    }
}
