using UIModule;

namespace UIActionsBusModule;

/// <summary>
/// The actions bus, through which every UI button acts: it checks whether the button is allowed, runs its handler and raises an event. Locks
/// block all buttons, or all but one.
/// </summary>
public sealed class ActionsBusController : SharedObject
{
    /// <summary>Blocks every button, including those that are not lockable.</summary>
    public ReactiveEquatable<bool> hardLock;

    private readonly List<ActionsBusElement> elements_ = [];
    private readonly Predicate<ActionsBusElement> checkEnabled_;
    private string? onlyAllowedElementId_;
    private int? onlyAllowedInGameId_;
    private ActionsBusElement? onlyAllowedElement_;
    private bool softLock_;

    public ActionsBusController() => checkEnabled_ = CheckEnabled;

    /// <summary>Whether to log the clicks that a lock has blocked.</summary>
    public static bool ExtraLogs => CompileConstants.EDITOR;

    public bool Locked =>
        softLock_ || hardLock.Value || onlyAllowedInGameId_ is not null || !string.IsNullOrEmpty(onlyAllowedElementId_) || onlyAllowedElement_ is not null;

    public ActionsBusElement Register(string elementId, Button button, Action handler, bool lockable = true, int inGameId = 0)
    {
        var element = new ActionsBusButton(this, elementId, button, handler) { inGameId = inGameId };
        AddElement(element, lockable);
        return element;
    }

    public ActionsBusElement RegisterHoldButton(
        string elementId, HoldButton button, Action downHandler, Action upHandler, bool lockable = true, int elementInnerId = 0,
        bool ignoreButtonExit = false)
    {
        var element = new ActionsBusHoldButton(this, elementId, button, downHandler, upHandler)
        {
            IgnoreButtonExit = ignoreButtonExit,
            inGameId = elementInnerId,
        };
        AddElement(element, lockable);
        return element;
    }

    public void AddElement(ActionsBusElement element, bool lockable)
    {
        elements_.Add(element);
        element.checkEnabled = checkEnabled_;
        element.lockable = lockable;
    }

    /// <param name="totalLockdown">Also locks the buttons that are not lockable.</param>
    public void SetLocked(bool locked, bool totalLockdown)
    {
        softLock_ = locked;
        hardLock.Set(locked && totalLockdown);
    }

    /// <summary>Exempts this element from the soft lock.</summary>
    public void LockAllBut(ActionsBusElement element) => onlyAllowedElement_ = element;

    public void LockAllBut(string uiElementId, int? inGameId = null)
    {
        onlyAllowedElementId_ = uiElementId;
        onlyAllowedInGameId_ = inGameId;
    }

    /// <summary>Undoes <c>LockAllBut</c>, but not <see cref="SetLocked"/>.</summary>
    public void UnlockAll()
    {
        onlyAllowedElementId_ = null;
        onlyAllowedInGameId_ = null;
        onlyAllowedElement_ = null;
    }

    /// <summary>Returns the oldest element with this id whose object still exists, or null.</summary>
    public ActionsBusElement? GetFirstElement(string id) =>
        elements_.Find(element => element.elementId == id && element.SceneObject.Exists());

    /// <summary>Returns all elements with this id, newest first, or null if there are none.</summary>
    public ActionsBusElement[]? GetElements(string id)
    {
        var found = elements_.FindAll(element => element.elementId == id);
        found.Reverse();
        return found.Count == 0 ? null : found.ToArray();
    }

    /// <param name="ingameId">0 returns the first element, whatever its in-game id.</param>
    public ActionsBusElement? GetElement(string id, int ingameId) =>
        ingameId == 0 ? GetFirstElement(id) : GetElements(id)?.FirstOrDefault(element => element.inGameId == ingameId);

    /// <summary>Raises <see cref="ElementInvokedEvent"/> for the element.</summary>
    public void InvokeElement(ActionsBusElement element, bool alreadyChecked)
    {
        if (!alreadyChecked && !CheckEnabled(element))
            return;
        ElementInvokedEvent.elementId = element.elementId;
        ElementInvokedEvent.inGameId = element.inGameId;
        context.InvokeEvent<ElementInvokedEvent>(true, true);
    }

    public void Clear()
    {
        while (elements_.Count > 0)
        {
            // Removed here, too: an element that was disposed before it was added does not remove itself.
            var last = elements_[^1];
            elements_.RemoveAt(elements_.Count - 1);
            last.Dispose();
        }
    }

    internal void Remove(ActionsBusElement element) => elements_.RemoveAll(other => other == element);

    protected override void OnDispose() => Clear();

    private bool CheckEnabled(ActionsBusElement element)
    {
        if (hardLock.Value)
            return false;
        if (!element.lockable || element == onlyAllowedElement_)
            return true;
        if (onlyAllowedInGameId_ is { } allowed && allowed != element.inGameId)
        {
            if (ExtraLogs)
            {
                Log.Info("Block invocation {0} by in-game id {1}", element.elementId, allowed);
                Log.Info(element.SceneObject.OrNone()?.Name ?? "");
            }

            return false;
        }

        if (softLock_)
            return false;
        if (string.IsNullOrEmpty(onlyAllowedElementId_) || onlyAllowedElementId_ == element.elementId)
            return true;
        if (ExtraLogs)
            Log.Info("Block invocation {0}", element.elementId);
        return false;
    }
}

public static class ActionsBusExtensions
{
    /// <summary>Registers a button that needs no id of its own.</summary>
    public static ActionsBusElement CommonButton(this ActionsBusController actionsBus, Button button, Action handler, bool lockable = true) =>
        actionsBus.Register(UiUiElement.CommonButton, button, handler, lockable);
}
