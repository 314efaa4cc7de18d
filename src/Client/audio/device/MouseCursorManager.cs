using ObrelEngine.Infrastructure;

namespace MyPlayerInput;

/// <summary>Shows and frees the cursor for as long as there is any reason to.</summary>
public sealed class MouseCursorManager : SharedObjectWithDisposeFlagCheck
{
    public bool visibleByAltButton;
    public bool visibleByOpenedWindow;
    public bool visibleByGameState;

    protected override void Initialize()
    {
        if (CompileConstants.MOBILE)
            return;
        visibleByGameState = true;
        Subscribe(context.events.Subscribe<EngineUpdateEvent>(UpdateCursor));
    }

    private void UpdateCursor()
    {
        Cursor.Visible = visibleByOpenedWindow || visibleByAltButton || visibleByGameState;
        Cursor.Locked = !Cursor.Visible;
    }
}
