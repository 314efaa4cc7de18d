/// <summary>The action that a hidden input triggers.</summary>
public enum DebugInputType
{
    LogReport = 0,
    HideUi = 1,
    HideUiKeepSystem = 2,
    HideFpsAndMemoryCounters = 3,
    DebugDialogAction = 4,
}

/// <summary>A hidden gesture or key combination that players don't find by chance. Its owner updates it once a frame.</summary>
public interface IDebugInputSource
{
    event Action? InputDetected;

    void Update();
}
