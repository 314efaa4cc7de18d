using SystemUI;

namespace ObrelEngine.Utils;

/// <summary>Repeats the game's latest message above the open debug menu, which covers the place where the game shows it.</summary>
internal sealed class DebugMessageLine
{
    private const float ShownSeconds = 5;
    private const int FontSize = 20;

    private readonly GuiStyle style_ = new(Gui.LabelStyle) { FontSize = FontSize, TextColor = Gui.TextFieldStyle.PressedBackground };
    private MessageBroadcaster? broadcaster_;
    private string? text_;
    private double end_;

    /// <summary>The message text; null while no message is shown.</summary>
    public string? Text => Time.UnscaledElapsed < end_ ? text_ : null;

    public void Listen(bool isListening)
    {
        broadcaster_?.MessageAdded -= Show;
        (broadcaster_, text_) = (null, null);
        if (isListening && Context.root is { } root && root.TryFindServiceDebug(out broadcaster_))
            broadcaster_.MessageAdded += Show;
    }

    public void Render(Rect place)
    {
        if (Text is not { } text)
            return;

        // With an id of its own it does not renumber the controls after it, which would lose a press under way.
        using var id = Gui.Id(this);
        using var area = Gui.Area(place);
        Gui.Label(text, style_);
    }

    private void Show(MessageEventArguments message) => (text_, end_) = (message.Message, Time.UnscaledElapsed + ShownSeconds);
}
