using System.Reflection;

namespace ObrelEngine.Utils;

/// <summary>Request and result of a scan for methods.</summary>
public sealed class ScannerArgs
{
    public BindingFlags flags = BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic;
    public Action<float>? progressHandler;
    public Action<ScannerArgs>? callback;

    /// <summary>The methods found; an entry is null where a listed class lacks the method.</summary>
    public List<MethodInfo?> methods = [];
    public Dictionary<string, Type>? types;

    /// <summary>Scan on the calling thread, without progress.</summary>
    public bool sync;
}
