using System.Globalization;
using ObrelEngine.Utils;

namespace StartingCharacters;

/// <summary>The debug menu's commands for starting characters.</summary>
public static class StartingCharacters
{
    private static StartingCharactersController Controller => Context.root.TryFindServiceDebug<StartingCharactersController>(out var controller)
        ? controller
        : throw new InvalidOperationException("This build has no starting characters.");

    [DebugMethod(DebugMethodCategory.StartingCharacters)]
    public static void Create(string title) => Controller.Create(title);

    [DebugMethod(DebugMethodCategory.StartingCharacters)]
    public static void Load(int id) => Controller.Load(id);

    /// <summary>Offers the characters as presets. The first call only requests the list: its presets come with the next "Refresh".</summary>
    [DebugMethodArguments]
    public static void LoadArgs(DebugMethodArguments arguments)
    {
        if (Controller.Characters is not { } characters)
            return;
        arguments.showUnfiltered = true;
        var ids = arguments.AddArgument(ParameterValueType.Custom, "");
        foreach (var character in characters)
        {
            if (int.TryParse(character.id, CultureInfo.InvariantCulture, out var id))
                ids.AddValue($"{character.admin_title} ({character.id})", id);
        }
    }
}
