using System.Text;
using ObrelEngine.Utils;

/// <summary>
/// Sets the developer switches at the start of the game. All of them are off, except those that the developer's
/// preferences, a file of this device or a built-in text name. A release build reads nothing.
/// </summary>
public sealed class DeveloperSettingsAssign
{
    private readonly OrderedDictionary<Type, GenericSettingsContainer> types = [];

    public DeveloperSettingsAssign(IAssemblyScanner scanner)
    {
        scanner.TrySetEditorNextCall(CompileConstants.EDITOR);
        var classes = scanner.GetAllTypesWithAttribute<DeveloperSettingsAttribute>().Values
            .OrderBy(SortOf)
            .ThenBy(type => type.Name, StringComparer.Ordinal);
        foreach (var type in classes)
            types.Add(type, new GenericSettingsContainer(type));
    }

    /// <summary>Returns a line for each switch that is set.</summary>
    public string Init()
    {
        var report = new StringBuilder().AppendLine("DeveloperSettings Init Report:");
        foreach (var container in types.Values)
            container.Init(report);
        return report.ToString();
    }

    public void Disable()
    {
        foreach (var container in types.Values)
            container.Disable();
    }

    private static int SortOf(Type type) =>
        ((DeveloperSettingsAttribute)Attribute.GetCustomAttribute(type, typeof(DeveloperSettingsAttribute))!).sort;
}
