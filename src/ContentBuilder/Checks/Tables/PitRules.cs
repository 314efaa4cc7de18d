/*
 * Checks that the pit gets larger from level to level, and that every resource is of a size whose
 * fit a player can judge by eye. Check reads the levels once into a PitLevels, which PitGrows
 * tests for growth and FootTellsTheLevel uses to find the level at which a model's foot first
 * fits. Plain ranges of the settings tables and the cargo rows are checked on the way. Findings on
 * a foot go to the model's source file, the others to the tables.
 */
using Quarn.ContentBuilder.Models;
using Quarn.ContentBuilder.Tables;

namespace Quarn.ContentBuilder.Checks.Tables;

/// <summary>Validates how the pit grows, and what fits into it at each level.</summary>
internal static class PitRules
{
    /// <summary>The foot width, in pit radii, from which an item clearly looks too large for the pit.</summary>
    private const float RefusedFoot = 2.2f;

    public static void Check(Sources sources)
    {
        var tables = sources.Tables;
        var pit = new PitLevels(tables);
        SettingsAreAbove0(tables);
        PitGrows(tables, pit);
        OneItemForEachMoney(tables);
        foreach (var resource in tables.Rows("quarn_resource"))
        {
            resource.NeedAbove0("food_value");
            FootTellsTheLevel(sources, pit, resource);
        }
    }

    private static void SettingsAreAbove0(SourceTables tables)
    {
        foreach (var row in tables.Rows("quarn_settings"))
        {
            row.NeedAbove0("base_additional_radius", "camera_distance", "max_resources_capacity", "meters_modifier");
            // Both ends are allowed, so 40 and 75 pass.
            row.Need("camera_vertical_angle", row.Float("camera_vertical_angle") is >= 40 and <= 75, "40 to 75 degrees. Take 58.");
        }

        foreach (var row in tables.Rows("quarn_player_settings"))
            row.NeedAbove0("movement_acceleration", "scale_time", "camera_zoom_time");
        foreach (var row in tables.Rows("quarn_player_base_settings"))
            row.NeedAbove0("durability", "scale");
    }

    private static void PitGrows(SourceTables tables, PitLevels pit)
    {
        if (pit.Count == 0)
            tables.Error(PitLevels.Table, "The pit has no level. Add a row with id 1.");
        for (int level = 1; level <= pit.Count; level++)
        {
            var row = pit[level];
            // The speed limit grows with the root of the radius: a pit of radius 4 may move at 3 ×
            // 2 = 6, one of radius 9 at 3 × 3 = 9.
            float radius = pit.RadiusAt(level), fastest = 3 * MathF.Sqrt(radius);
            row.Need("id", row.Id == level, $"{level}: the game counts pit levels by their place. Number the rows 1, 2, 3 …");
            row.NeedAbove0("movement_speed", "points_for_upgrade");
            // The scale of one row is the radius at the level after it, so this rule makes the
            // radii rise strictly. With radius 2 at level 1, the first row needs a scale above 2,
            // and the second one above that of the first.
            row.Need("scale", row.Float("scale") > radius, $"more than {radius}, the pit's radius at this level: scale is its radius at the next. Raise it.");
            // A radius of 0 or less is let through, because the root of a negative number is NaN
            // and no speed would compare as low enough.
            row.Prefer("movement_speed", radius <= 0 || row.Float("movement_speed") <= fastest + RowNeeds.Tolerance,
                $"at most {fastest:0.0#} (3 × √{radius}), or the pit is gone before things fall in. Lower it.");
        }
    }

    private static void OneItemForEachMoney(SourceTables tables)
    {
        var items = tables.Rows("production_items");
        items.NeedUnique("The cargo is summed over these rows: remove one.", "money_type");
        // A null id passes: money_type is a needed link, and SchemaRules reports it when it leads
        // nowhere.
        foreach (var item in items)
            item.Need("money_type", item.Link("money_type")?.Id is null or GameIds.Moss or GameIds.Ember, "money 1 or 2: only these are cargo. Remove the row.");
        // Money is called missing only if money_type is readable in all rows, since an unreadable
        // one may be the very row that is sought. In an empty table All is true, so each cargo
        // money is reported.
        foreach (int money in GameIds.Cargo.Where(money => items.All(item => item.IsReadable("money_type") && item.Link("money_type")?.Id != money)))
            tables.Error("production_items", $"No row has money {money}. Add one.");
    }

    private static void FootTellsTheLevel(Sources sources, PitLevels pit, SourceRow resource)
    {
        string file = ModelSource.FileOf(resource.Key);
        if (!sources.Exists(file))
            resource.Error($"Its key names its model, but {sources.Lack(file)}");
        // Without a source there is no foot to judge, and without levels nothing to judge it by.
        // PitGrows has then already reported the empty pit.
        if (ModelSource.Find(sources, resource.Key) is not { Foot: var foot } || pit.Count == 0)
            return;
        // LevelFor gives the first level at which the foot fits, or 0 if none does. The order of
        // the branches matters: 0 has to be handled before level - 1 is used as a level.
        int level = pit.LevelFor(foot);
        if (foot <= 0)
            Refuse("needs more than 0: whatever can fall stands on a dark circle. Give it one.");
        else if (level == 0)
            Refuse($"needs at most {PitLevels.FittingFoot * pit.RadiusAt(pit.Count):0.0#}, or it never fits into the pit. Make it smaller.");
        else if (level > 1 && foot < RefusedFoot * pit.RadiusAt(level - 1) - RowNeeds.Tolerance)
            Refuse($"needs {RefusedFoot * pit.RadiusAt(level - 1):0.0#} or more, or at most {PitLevels.FittingFoot * pit.RadiusAt(level - 1):0.0#}: nobody sees whether it fits at pit level {level - 1}. Change it, or the pit's scale.");
        else
            resource.Need("level", resource.Int("level") == level, $"{level}, the first pit level at which a foot of {foot} fits. Write that, or change the foot in {file}.");

        // The foot is written in the model's source, so the error points to its line there and not
        // to the resource's row.
        void Refuse(string needs) => sources.Problems.Add(file, sources.LineOf(file, "foot"), $"foot is {foot}, {needs}");
    }
}
