/*
 * Checks the tables of error reports, settings, sound groups and effects, one after the other.
 * These groups are independent, but within the settings SavesComeInTime leans on
 * SettingIsReadable, which reports an interval that is no whole number. Titles of reports are
 * compared with constants in ExcMap, so those rows and the code must change together.
 */
using Quarn.ContentBuilder.Tables;

namespace Quarn.ContentBuilder.Checks.Tables;

/// <summary>Validates the tables of error reports, named settings, sound groups and effects.</summary>
internal static class SystemRules
{
    /// <summary>
    /// A setting in neither list is not checked for its form. AutoSaveInterval must stay here,
    /// because SavesComeInTime says nothing about a value that it can't parse.
    /// </summary>
    private static readonly string[] WholeNumbers = ["AutoSaveInterval", "ButtonSound", "ANIMATIONS_ID_RUN", "ANIMATIONS_ID_MELEE", "ANIMATIONS_ID_MELEE_ITEM"];
    private static readonly string[] Numbers = ["Interactions_ObjectReleaseInterval", "Interactions_LinePointsInterval", "Money_CollectRange"];

    public static void Check(Sources sources)
    {
        var tables = sources.Tables;
        foreach (var report in tables.Rows("exceptions"))
            ReportEnds(report);
        // A missing row gives no place to point at, so that case is reported on the table.
        if (tables.Find("exceptions", 1) is { } first)
            first.Need("title", first["title"] == ExcMap.CONTENT_CORRUPT_GRAPHICS,
                $"{ExcMap.CONTENT_CORRUPT_GRAPHICS}: missing icons are reported under id 1. Put that row first.");
        else
            tables.Error("exceptions", $"There is no row with id 1. Give that id to {ExcMap.CONTENT_CORRUPT_GRAPHICS}.");

        tables.Rows("settings").NeedUnique("Remove one of the rows.", "id");
        foreach (var setting in tables.Rows("settings"))
            SettingIsReadable(setting);
        SavesComeInTime(tables);

        tables.Rows("sound_groups_sounds").NeedUnique("Remove one of the rows.", "sound_group", "sound");
        foreach (var group in tables.Rows("sound_groups").Where(group => !tables.Rows("sound_groups_sounds", "sound_group", group).Any()))
            group.Error("It has no sound. Add a row to sound_groups_sounds.");
        // An effect without a bundle may have any scale.
        foreach (var effect in tables.Rows("effects").Where(effect => effect["bundle"].Length > 0))
            effect.NeedAbove0("scale");
    }

    private static void ReportEnds(SourceRow report)
    {
        report.Need("view_mode", report.Int("view_mode") is 0 or 1, "0 or 1. Write 1 to show the player a dialog.");
        // For these two titles only 0 is left. A value such as 2 draws just the complaint above,
        // not this one too.
        if (report["title"] is ExcMap.RUNTIME_WARNING or ExcMap.MINOR_RUNTIME_ERROR)
            report.Need("view_mode", report.Int("view_mode") != 1, "0, or a message about a message never ends. Write 0.");
        report.Need("message_color", InterfaceRules.TextColor().IsMatch(report["message_color"]), "6 or 8 hex digits, or nothing. Write it like D9264F.");
        // A row has at most one next row, its pass link. Rows 3 and 4 that pass to each other form
        // a circle, while a chain that reaches an empty link ends.
        report.Need("pass", !report.IsInCircle(row => [row.Link("pass")]), "a row that does not pass the report back. Empty one of the links.");
    }

    private static void SettingIsReadable(SourceRow setting)
    {
        if (WholeNumbers.Contains(setting["id"]))
            setting.Need("value", SourceRow.TryInt(setting["value"], out _), "a whole number. Write digits only.");
        else if (Numbers.Contains(setting["id"]))
            setting.Need("value", SourceRow.TryFloat(setting["value"], out _), "a number. Write it with a decimal point: the game reads \"1,5\" as 15.");
    }

    private static void SavesComeInTime(SourceTables tables)
    {
        if (tables.Find("settings", "AutoSaveInterval") is not { } interval)
            tables.Error("settings", "There is no AutoSaveInterval. Add it with the value 5.");
        else if (SourceRow.TryInt(interval["value"], out int seconds))
            interval.Need("value", seconds == 5, "5, the seconds of play that a crash may cost. Write 5.");
    }
}
