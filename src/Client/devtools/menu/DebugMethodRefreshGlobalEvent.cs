namespace ObrelEngine.Utils;

/// <summary>Raised by a tool whose presets have changed. The debug menu shows them after its next "Refresh".</summary>
public sealed class DebugMethodRefreshGlobalEvent : GlobalEvent;
