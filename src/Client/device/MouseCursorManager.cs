/*
 * Recomputes the cursor's state from three flags on each engine update, so a changed flag takes
 * effect at the next one. On mobile, Initialize returns before it subscribes, and the flags have
 * no effect.
 */
using ObrelEngine.Infrastructure;

namespace MyPlayerInput;

/// <summary>Keeps the cursor visible and unlocked while any of its flags is set.</summary>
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
