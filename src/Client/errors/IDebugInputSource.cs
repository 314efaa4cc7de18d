/// <summary>What a hidden input starts.</summary>
public enum DebugInputType
{
    LogReport = 0,
    HideUi = 1,
    HideUiKeepSystem = 2,
    HideFpsAndMemoryCounters = 3,
    DebugDialogAction = 4,
}

/// <summary>An input that players don't find by chance. Its owner updates it once a frame.</summary>
public interface IDebugInputSource
{
    event Action? InputDetected;

    void Update();
}
