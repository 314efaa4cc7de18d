/// <summary>Shows the squares of a hidden gesture and the fingers on the screen, to try the gesture out.</summary>
public sealed class DebugMultitouchView : Component
{
    [Stored] internal bool showRects;
    [Stored] internal DebugInputType type;

    private DebugMultitouchInput? input_;
    private DebugMultitouchMakeupView? view_;

    protected override void Update()
    {
        if (!showRects)
        {
            // The type is read only when the input is created, so a changed type takes effect
            // after the squares have been hidden and shown again.
            input_ = null;
            view_ = null;
            return;
        }

        input_ ??= new DebugMultitouchInput(type);
        // Runs before the view is used, because this call lays out the squares and sets the
        // occupied flags that Draw reads through the shared Makeup.
        input_.Update();
        view_ ??= new DebugMultitouchMakeupView(input_.Makeup);
        view_.Update();
    }

    protected override void OnGui() => view_?.Draw();
}

public sealed class DebugMultitouchMakeupView(DebugMultitouchMakeup makeup)
{
    private const int FingerSize = 30;

    private readonly GuiStyle active_ = new(Gui.ButtonStyle) { Bold = true, TextColor = new Color(0, 1, 0) };
    private readonly GuiStyle passive_ = new(Gui.ButtonStyle);
    private readonly List<Touch> touches_ = [];

    public void Update()
    {
        touches_.Clear();
        touches_.AddRange(Input.Touches);
    }

    public void Draw()
    {
        foreach (var touch in touches_)
        {
            // Touches are measured from the bottom edge and the squares from the top, so a touch
            // at Y 100 on a screen 800 high is drawn around 700.
            var center = DebugMultitouchInput.Invert(touch.Position);
            Gui.Button(new Rect(center.X - FingerSize / 2, center.Y - FingerSize / 2, FingerSize, FingerSize), touch.FingerId.ToString());
        }

        for (var i = 0; i < makeup.rects.Length; i++)
            Gui.Button(makeup.rects[i].rect, i.ToString(), makeup.rects[i].occupied ? active_ : passive_);
    }
}
