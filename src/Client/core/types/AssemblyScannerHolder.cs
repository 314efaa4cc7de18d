namespace ObrelEngine.Utils;

/// <summary>A component on the start-up object that chooses the assembly scanner the game uses.</summary>
public class AssemblyScannerHolder : Component
{
    public IAssemblyScanner? scanner;

    /// <summary>The scanner of the enabled holder on this object, else one that uses reflection.</summary>
    public static IAssemblyScanner GetScanner(SceneObject executor) =>
        executor.GetComponent<AssemblyScannerHolder>() is { Enabled: true, scanner: { Enabled: true } scanner }
            ? scanner
            : new DynamicAssemblyScanner();
}

/// <summary>Chooses the scanner that reads the checked-in type table.</summary>
public sealed class CachedAssemblyScannerHolder : AssemblyScannerHolder
{
    protected override void Awake() => scanner = new CachedAssemblyScanner();
}
