using ObrelEngine.Utils;

namespace ContentSettingsModule;

/// <summary>A developer has changed a value of the table "settings".</summary>
public sealed class SettingsDebugChanged : GlobalEvent;

/// <summary>Changes values of the table "settings" while the game runs. Release builds have nothing to change.</summary>
public static class ContentSettingsItemDebug
{
    [DebugMethodArguments]
    public static void ChangeArgs(DebugMethodArguments arguments)
    {
        if (SettingsItem.keysMap is not { } rows)
            return;
        arguments.showUnfiltered = true;
        var choice = arguments.AddArgument(ParameterValueType.Custom, "");
        foreach (var (id, row) in rows)
            choice.AddValue($"{id} ({row.Value})", id);
    }

    [DebugMethod("Setting", DebugMethodCategory.Content)]
    public static void Change(string id, string value)
    {
        if (SettingsItem.keysMap is not { } rows)
            return;
        if (rows.TryGetValue(id, out var row))
            row.Value = value;
        if (Context.root.TryFindContext("Permanent", out var permanent))
        {
            foreach (var item in permanent.content!.settings.Values.OfType<SettingsItem>())
                item.Deserialize();
        }

        Context.root.InvokeEventInChildren<SettingsDebugChanged>();
    }
}
