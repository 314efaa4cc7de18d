/*
 * Answers attribute lookups with an empty map and leaves method scans without effect, so
 * GetTypesMapByNameSafe is the one lookup a subclass has to fill.
 */
using ObrelEngine.Utils;

namespace Quarn.Client.Tests.Ui;

/// <summary>Finds a test's own classes, and nothing else.</summary>
internal abstract class FixedScanner : IAssemblyScanner
{
    public bool Enabled => true;

    public bool TrySetEditorNextCall(bool enabled) => false;

    public Dictionary<string, Type> GetAllTypesWithAttribute<T>() where T : Attribute => [];

    public abstract Dictionary<string, Type> GetTypesMapByNameSafe<T>();

    public void GetMethodsWithAttribute<T>(ScannerArgs args) where T : Attribute
    {
    }
}
