/*
 * Finds the public static fields of a class by reflection and sets them as switches. Init first
 * puts each field to its default; then an editor build reads a stored preference per field,
 * another build that is not a release reads a list of names, and a release build stays at the
 * defaults. The list can only turn a switch on, while a preference can also leave it off.
 */
using System.Reflection;
using System.Text;

/// <summary>The developer switches of one class.</summary>
public sealed class GenericSettingsContainer
{
    public readonly string fileName;
    public readonly string key;
    public readonly string guiName;
    public readonly Type type;
    public readonly List<GenericSettingsContainerField> fields = [];

    public GenericSettingsContainer(Type type)
    {
        this.type = type;
        key = type.Name;
        fileName = key + ".cfg";
        // "UiDeveloperSettings" becomes "Ui"; "DeveloperSettings" would become empty, so it keeps
        // its full name.
        guiName = key.Replace("Settings", "").Replace("Developer", "");
        if (guiName.Length == 0)
            guiName = key;

        // The platform promises no order of fields, but their tokens have the order of the source.
        foreach (var field in type.GetFields(BindingFlags.Public | BindingFlags.Static).OrderBy(field => field.MetadataToken))
            fields.Add(new GenericSettingsContainerField(field, guiName));
    }

    /// <summary>The developer's preferences hold a value for one of the switches.</summary>
    public bool HasSettings { get; private set; }

    /// <summary>
    /// The prefix keeps the star apart from the value: logWindow with the name "Ui" gives
    /// "DSFavuilogwindow" and "DSValuilogwindow". Renaming the class or the field changes both
    /// keys, so what was stored under the old ones is no longer found.
    /// </summary>
    public static string GetKey(GenericSettingsContainerField field, bool favorite) => (favorite ? "DSFav" : "DSVal") + field.filterKey;

    public void Init(StringBuilder report)
    {
        try
        {
            // Must come before the reading, because ReadNames writes only the switches it finds in
            // the list.
            Disable();
            if (CompileConstants.EDITOR)
                ReadPreferences(report);
            else if (!CompileConstants.RELEASE)
                ReadNames(report);
        }
        catch (Exception failure)
        {
            // The log has no sinks yet.
            EngineConsole.Exception(failure);
        }
    }

    public void Disable()
    {
        foreach (var field in fields)
            field.SetDefault();
    }

    private void ReadPreferences(StringBuilder report)
    {
        foreach (var field in fields)
        {
            var stored = Preferences.GetInt(GetKey(field, favorite: false));
            var value = NullableBoolInt.Convert(stored);
            // A plain bool cannot hold null, so comparing with true turns an unset value into
            // false.
            field.info.SetValue(null, field.nullable ? value : value == true);
            // Zero counts as nothing stored: the switch is not reported and does not make
            // HasSettings true.
            if (stored == 0)
                continue;
            HasSettings = true;
            report.AppendLine($"{field.info.Name}={value}");
        }
    }

    private void ReadNames(StringBuilder report)
    {
        var names = DeveloperSettingsUtils.GetLocalSettings(fileName, key) ?? [];
        foreach (var field in fields)
        {
            // The whole field name must match, including upper and lower case.
            if (!names.Contains(field.info.Name))
                continue;
            field.info.SetValue(null, true);
            report.AppendLine($"{key}.{field.info.Name}=true!");
        }
    }
}

/// <summary>One developer switch.</summary>
public sealed class GenericSettingsContainerField : IFavoriteItem
{
    public readonly FieldInfo info;

    /// <summary>The text that the developer menu's search matches.</summary>
    public readonly string filterKey;

    /// <summary>True when the switch is a bool? and can be left unset.</summary>
    public readonly bool nullable;

    public GenericSettingsContainerField(FieldInfo info, string guiName)
    {
        this.info = info;
        nullable = info.FieldType == typeof(bool?);
        filterKey = (guiName + info.Name).ToLowerInvariant();
    }

    public string FavoriteKey => GenericSettingsContainer.GetKey(this, favorite: true);

    public bool FavoriteValue { get; set; }

    public void SetDefault() => info.SetValue(null, nullable ? null : false);
}
