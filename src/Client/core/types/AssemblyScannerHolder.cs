namespace ObrelEngine.Utils;

/// <summary>Stands beside the start-up component and decides which scanner the game runs on.</summary>
public class AssemblyScannerHolder : Component
{
    public IAssemblyScanner? scanner;

    /// <summary>The scanner of the enabled holder on this object, else one that walks the types.</summary>
    public static IAssemblyScanner GetScanner(SceneObject executor) =>
        executor.GetComponent<AssemblyScannerHolder>() is { Enabled: true, scanner: { Enabled: true } scanner }
            ? scanner
            : new DynamicAssemblyScanner();
}

/// <summary>Puts the game on the checked-in type table.</summary>
public sealed class CachedAssemblyScannerHolder : AssemblyScannerHolder
{
    protected override void Awake() => scanner = new CachedAssemblyScanner();
}
