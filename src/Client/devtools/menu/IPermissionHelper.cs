namespace ObrelEngine.Utils;

/// <summary>Decides in which folder the debug menu keeps its preferences.</summary>
public interface IPermissionHelper
{
    /// <summary>Requests what is needed, and calls back once whatever the answers were. The callback may run inside this call.</summary>
    void Ask(Action callback);

    string GetPath();
}

/// <summary>Asks for nothing, and uses the player's folder.</summary>
public sealed class DefaultPermissionHelper : IPermissionHelper
{
    public void Ask(Action callback) => callback();

    public string GetPath() => Application.PersistentDataPath;
}
