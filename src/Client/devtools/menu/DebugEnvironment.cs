namespace ObrelEngine.Utils;

/// <summary>What the parts of one debug menu share.</summary>
public sealed class DebugEnvironment
{
    /// <summary>The context in which the menu lives.</summary>
    public required Context context;

    /// <summary>True for the menu inside the running game, false for one in a tool's window.</summary>
    public bool runtime;
    public required IMGUILayout layout;

    /// <summary>Keeps argument values, favourites, scale and filter.</summary>
    public required IPrefs prefs;
}
