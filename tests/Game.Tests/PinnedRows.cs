/*
 * Keeps a patch of table rows as JSON and puts it among the texts of a host, so that games in
 * tests run on fixed numbers. ReadRows parses the rows once and completes them from the content's
 * tables; the result stays in the static Patch. With copies it for each host, merges the caller's
 * own patch over the copy and returns a new dictionary. The tests here check what the patch relies
 * on but does not bring along: existing rows, and the buildings and plots of the second level.
 */
using Newtonsoft.Json.Linq;
using Quarn.ContentBuilder;
using Quarn.ContentBuilder.Levels;
using Quarn.ContentBuilder.Tables;
using Quarn.Game.Tests.Builder;

namespace Quarn.Game.Tests;

/// <summary>
/// The numbers of the content that tests count on. The game gets them as its local patch, so that a designer can change them in content/ without a
/// red test. Whoever needs a further number adds it here; what a test can read from the running game stays out.
/// </summary>
public sealed class PinnedRows
{
    /// <summary>
    /// With reads the caller's patch under this key and writes the merged one back under it.
    /// Playthrough.Shipped spells the same name out, so a new name has to go there too.
    /// </summary>
    private const string PatchName = "LocalPatch";

    /// <summary>By table, id and column.</summary>
    private const string Rows = """
        {
          "quarn_levels": {
            "1": { "order": -5, "is_active": 1, "is_tutorial_level": 1 },
            "2": { "order": -4, "is_active": 1, "is_tutorial_level": 0 },
            "3": { "order": -3, "is_active": 1, "is_tutorial_level": 0 }
          },
          "content_pack_settings": { "1": { "allow_load_after_level": -5 } }, // from the first level on
          "quarn_quest_settings": {
            "9": { "quest_type": 2, "complete_value": 8 }, "10": { "quest_type": 6, "complete_value": 1 }, "11": { "quest_type": 5, "complete_value": 30 },
            "21": { "quest_type": 4, "complete_value": 40 }, "22": { "quest_type": 5, "complete_value": 60 },
            "23": { "quest_type": 4, "complete_value": 30 }, "24": { "quest_type": 5, "complete_value": 75 },
            "31": { "quest_type": 4 }, "32": { "quest_type": 5 }, "33": { "quest_type": 3 }, "34": { "quest_type": 4 }, "35": { "quest_type": 5 }
          },
          "quarn_enemy_spawner_settings": {
            "2": { "start_quest_id": 22, "mob": 1, "enemy": 1, "spawner_number": 0, "delay_before_spawn": 1, "spawn_time_step": 3.5, "spawn_time": 40, "enemy_level": 1 },
            "3": {
              "id": 3, "level": 2, "start_quest_id": 24, "mob": 1, "enemy": 1, "enemy_level": 2, "spawner_number": 1, "spawn_radius": 0,
              "delay_before_spawn": 0, "spawn_time_step": 0, "spawn_time": 1
            }
          },
          "interactive_objects": {
            "101": { "price": 8, "money_type": 1 },
            "201": { "price": 8, "money_type": 1 }, "202": { "price": 8, "money_type": 2 },
            "203": { "price": 12, "money_type": 1 }, "204": { "price": 12, "money_type": 2 }, "205": { "price": 14, "money_type": 2 }
          },
          "interactive_objects_types": { "1": { "delay": 5 } },
          "quarn_settings": {
            "1": { "base_additional_radius": 25, "camera_distance": 16, "camera_vertical_angle": 58, "max_resources_capacity": 60, "meters_modifier": 1 }
          },
          "quarn_player_settings": { "1": { "movement_acceleration": 16, "scale_time": 0.45, "camera_zoom_time": 0.8 } },
          "quarn_player_level_settings": {
            "1": { "movement_speed": 3, "points_for_upgrade": 12, "scale": 1.2 },
            "2": { "movement_speed": 3.25, "points_for_upgrade": 16, "scale": 1.5 },
            "3": { "movement_speed": 3.6, "points_for_upgrade": 30, "scale": 1.8 }
          },
          "quarn_player_base_settings": { "1": { "durability": 240 } },
          "quarn_building_grade": { "1": { "durability": 110, "damage": 8, "attack_delay": 8, "range": 7, "projectile_speed": 14 } },
          "item": { "1": {}, "2": {}, "3": {}, "4": {} },
          "quarn_mob_items": {
            "1": { "id": 1, "mob": 1, "item": 1 }, "2": { "id": 2, "mob": 1, "item": 2 },
            "3": { "id": 3, "mob": 2, "item": 3 }, "4": { "id": 4, "mob": 2, "item": 4 }
          },
          "quarn_enemy_parameters": {
            "1": { "health": 24, "damage": 5, "attack_delay": 1.5, "attack_distance": 2.2, "size": 0.8, "reward_value": 2 },
            "2": { "id": 2, "enemy": 1, "enemy_level": 2, "health": 50, "damage": 8, "attack_delay": 1.5, "attack_distance": 2.2, "size": 0.95, "reward_value": 3 },
            "4": { "id": 4, "enemy": 2, "enemy_level": 1, "health": 14, "damage": 5, "attack_delay": 2.2, "attack_distance": 9, "size": 0.8, "reward_value": 2 },
            "5": { "id": 5, "enemy": 2, "enemy_level": 2, "health": 30, "damage": 8, "attack_delay": 2.2, "attack_distance": 9, "size": 0.95, "reward_value": 3 }
          },
          "money": { "3": { "shop_item": 7 } },
          "money_batch_element": { "1": { "money": 3, "amount": 300 }, "2": { "money": 3, "amount": 50 }, "3": { "money": 3, "amount": 130 } },
          "bonus_elements": {
            "1": { "type": 1, "object": 3, "value": 100, "weight": 0 }, "2": { "type": 1, "object": 3, "value": 400, "weight": 0 },
            "4": { "type": 1, "object": 4, "value": 3, "weight": 0 }, "6": { "type": 1, "object": 3, "value": 800, "weight": 0 },
            "7": { "type": 1, "object": 3, "value": 50, "weight": 0 }, "8": { "type": 1, "object": 5, "value": 1, "weight": 0 },
            "9": { "type": 1, "object": 5, "value": 3, "weight": 0 }, "10": { "type": 1, "object": 5, "value": 8, "weight": 0 }
          },
          "conditions": { "1": { "condition_type": 1, "object_id": 3, "status": 300, "status_max": 0, "negative": 0 } },
          "shop_inner_items": {
            "1": { "shop_item": 7, "index": 1, "condition": 0 }, "2": { "shop_item": 8, "index": 2, "condition": 0 },
            "3": { "shop_item": 9, "index": 3, "condition": 0 }, "4": { "shop_item": 10, "index": 4, "condition": 1 },
            "5": { "shop_item": 6, "index": 5, "condition": 2 }, "6": { "shop_item": 2, "index": 6, "condition": 0 },
            "7": { "shop_item": 3, "index": 7, "condition": 0 }
          },
          "shop_items": {
            "2": { "consumable": 1 }, "6": { "consumable": 0 }, "7": { "consumable": 1 }, "8": { "consumable": 1 }, "9": { "consumable": 1 },
            "10": { "consumable": 1 }
          },
          "shop_item_bonuses": {
            "1": { "bonus": 1 }, "2": { "bonus": 2 }, "4": { "bonus": 4 }, "6": { "bonus": 6 },
            "7": { "bonus": 7 }, "8": { "bonus": 8 }, "9": { "bonus": 9 }, "10": { "bonus": 10 }
          },
          "shop_item_price": {
            "1": { "price": 1 }, "2": { "price": 2 }, "3": { "price": 3 }, "4": { "price": 4 }, "5": { "price": 5 }, "6": { "price": 2 }
          },
          "shop_item_timer": { "1": { "timer": 300 }, "2": { "timer": 0, "till_reset": 1 } },
          "shop_item_inapps": { "4": { "old_price": 2, "timer": 86400, "condition": 2 } },
          "ad_booster_cells": {
            "1": { "id": 1, "ad_boosters": 1, "multiplier": 2, "weight": 4 }, "2": { "id": 2, "ad_boosters": 1, "multiplier": 3, "weight": 3 },
            "3": { "id": 3, "ad_boosters": 1, "multiplier": 5, "weight": 1 }, "4": { "id": 4, "ad_boosters": 1, "multiplier": 4, "weight": 2 }
          },
          "exceptions": { "21": { "view_mode": 1, "event_counter": 0 }, "23": { "view_mode": 1, "event_counter": 3, "display_first_event": 1 } },
          "ui_element": { "9": { "sound": 1 } },
          "hud_state_element": {
            "1": { "id": 1, "hud_state": 35, "ui_element": 1 }, "2": { "id": 2, "hud_state": 45, "ui_element": 1 },
            "3": { "id": 3, "hud_state": 47, "ui_element": 1 }, "4": { "id": 4, "hud_state": 47, "ui_element": 2 },
            "5": { "id": 5, "hud_state": 47, "ui_element": 6 }, "6": { "id": 6, "hud_state": 47, "ui_element": 7 },
            "7": { "id": 7, "hud_state": 47, "ui_element": 5 }, "8": { "id": 8, "hud_state": 47, "ui_element": 8 },
            "9": { "id": 9, "hud_state": 43, "ui_element": 1 }, "10": { "id": 10, "hud_state": 43, "ui_element": 2 },
            "11": { "id": 11, "hud_state": 43, "ui_element": 6 }, "12": { "id": 12, "hud_state": 43, "ui_element": 7 },
            "13": { "id": 13, "hud_state": 43, "ui_element": 5 }, "14": { "id": 14, "hud_state": 43, "ui_element": 8 },
            "15": { "id": 15, "hud_state": 43, "ui_element": 4 }, "16": { "id": 16, "hud_state": 44, "ui_element": 1 },
            "17": { "id": 17, "hud_state": 44, "ui_element": 2 }, "18": { "id": 18, "hud_state": 44, "ui_element": 6 },
            "19": { "id": 19, "hud_state": 44, "ui_element": 7 }, "20": { "id": 20, "hud_state": 44, "ui_element": 5 },
            "21": { "id": 21, "hud_state": 44, "ui_element": 8 }, "22": { "id": 22, "hud_state": 44, "ui_element": 3 },
            "23": { "id": 23, "hud_state": 48, "ui_element": 11 }, "24": { "id": 24, "hud_state": 48, "ui_element": 1 }
          },
          "hud_state": {
            "14": { "stat_title": "options" }, "35": { "stat_title": "menu" }, "43": { "stat_title": "build" }, "47": { "stat_title": "play" },
            "48": { "stat_title": "shop" }
          },
          "stat_events": {
            "2": { "clickhouse": 1 }, "4": { "clickhouse": 1 }, "5": { "clickhouse": 1, "resource_change": 0 },
            "6": { "clickhouse": 1, "clickhouse_priority": 0, "resource_change": 0 }, "8": { "clickhouse": 1 }, "9": { "clickhouse": 1 },
            "11": { "clickhouse": 1, "clickhouse_priority": 1 }, "17": { "clickhouse": 1 }, "19": { "clickhouse": 1 }, "26": { "clickhouse": 1 },
            "27": { "clickhouse": 1 }, "33": { "clickhouse": 1 }, "34": { "clickhouse": 1 }, "37": { "clickhouse": 1, "clickhouse_priority": 0 },
            "54": { "clickhouse": 1 }, "55": { "clickhouse": 1, "clickhouse_priority": 2, "resource_change": 1 }
          },
          "universal_statistics_settings": { "1": { "fps_event_interval": 300 } },
          "lang_settings": { "1": {}, "2": {} }
        }
        """;

    /// <summary>Tables whose rows belong to another row, which this column names. Tests know all rows that belong to one.</summary>
    private static readonly (string Table, string Column)[] Owners =
    [
        ("quarn_quest_settings", "level"), ("hud_state_element", "hud_state"), ("bonus_elements", "bonus"), ("conditions", "conditional_object_id"),
        ("money_batch_element", "money_batch"), ("shop_item_bonuses", "shop_item"), ("shop_item_price", "shop_item"), ("shop_item_timer", "shop_item"),
        ("quarn_mob_items", "mob"), ("quarn_enemy_spawner_settings", "level"), ("ad_booster_cells", "ad_boosters"),
    ];

    /// <summary>
    /// Has to stay below Owners: static fields are initialised in the order of the text, and
    /// ReadRows would otherwise loop over null. All hosts share this object, so it must not be
    /// changed in place. If ReadRows throws, the type cannot be initialised, and whatever uses With
    /// fails along with the tests here.
    /// </summary>
    private static readonly JObject Patch = ReadRows();

    /// <summary>Without these rows the game would take what the patch says for new ones. A row that names its id is complete, and may be missing.</summary>
    [Fact]
    public void TheContentHasEveryRowThatTestsPlayWith()
    {
        var tables = Content();
        // Ids are compared as text because JSON property names are strings. Row "101" of
        // interactive_objects has no "id", so it is reported when the content lacks it; row "2" of
        // quarn_enemy_parameters names its id and is passed over. Rows that ReadRows has added
        // come from the content itself and are found there.
        var missing = from table in Patch.Properties()
                      from row in ((JObject)table.Value).Properties()
                      where row.Value.SelectToken("id") is null && tables.Rows(table.Name).All(known => $"{known.Id}" != row.Name)
                      select $"tables/{table.Name}.csv has no row with id {row.Name}.";
        Assert.Empty(missing);
    }

    /// <summary>
    /// The patch holds table rows only. Buildings stand in the level's own description, so their
    /// names and kinds can be checked but not pinned.
    /// </summary>
    [Theory]
    [InlineData("left", "spinner")]
    [InlineData("wall", "terrace")]
    public void TheSecondLevelHasTheBuildingsThatTestsPlayWith(string name, string kind)
    {
        const string file = "levels/two_gates.json";
        var buildings = new Sources(new ContentCopy().Files).Read<LevelSource>(file)!.Buildings;
        // An unknown name and a building of another kind fail with the same message, which names
        // what is expected.
        Assert.True(buildings.TryGetValue(name, out var building) && building.Kind == kind, $"{file} has no {kind} called \"{name}\".");
    }

    /// <summary>
    /// The rows pin the prices of these plots, 8 for 201 and 12 for 203. That helps a test only
    /// while both plots still build "left".
    /// </summary>
    [Theory]
    [InlineData("201")]
    [InlineData("203")]
    public void TheSecondLevelHasThePlotsOfTheLeftTurretThatTestsPayFor(string id)
    {
        const string file = "levels/two_gates.json";
        var plots = new Sources(new ContentCopy().Files).Read<LevelSource>(file)!.Plots;
        Assert.True(plots.TryGetValue(id, out var plot) && plot.Building == "left", $"{file} has no plot {id} that builds \"left\".");
    }

    /// <summary>Adds the rows to a host's built-in texts. A local patch among these is applied over them.</summary>
    internal static Dictionary<string, string> With(IReadOnlyDictionary<string, string>? texts)
    {
        // Merge changes the object it is called on. Without the copy, one test's own patch would
        // stay in the rows of all later hosts.
        var patch = (JObject)Patch.DeepClone();
        // Objects are merged property by property and the caller's value wins. With
        // {"quarn_levels": {"2": {"is_active": 0}}} the second level becomes inactive but keeps
        // its order of -4. A JSON null does not replace a pinned value, as Json.NET skips nulls in
        // a merge by default. Without texts, or without a patch among them, the pinned rows go out
        // as they are.
        if (texts?.GetValueOrDefault(PatchName) is { } own)
            patch.Merge(JObject.Parse(own));
        // The caller's dictionary stays as it was. The indexer replaces a patch that was copied
        // along, where Add would throw on the duplicate key.
        return new Dictionary<string, string>(texts ?? new Dictionary<string, string>()) { [PatchName] = patch.ToString() };
    }

    /// <summary>Takes out what a designer has added to an owner of pinned rows.</summary>
    private static JObject ReadRows()
    {
        // Json.NET skips the comment inside the rows; a strict JSON parser would reject it.
        var (rows, tables) = (JObject.Parse(Rows), Content());
        foreach (var (table, column) in Owners)
        {
            // A table listed in Owners needs an entry in Rows, even if an empty one. Without it
            // this is null, and the first row looked up fails.
            var pinned = (JObject)rows[table]!;
            // Owners are taken from the content, since most pinned rows do not say whom they
            // belong to. If rows 9, 10 and 11 of the quests link to one level there, that level is
            // the owner found for them. A pinned row that the content lacks contributes no owner.
            var owners = tables.Rows(table).Where(row => pinned.ContainsKey($"{row.Id}")).Select(row => row.Link(column)).ToHashSet();
            // TryAdd leaves pinned rows alone and adds only their siblings. If the content has a
            // quest 12 in the same level as the pinned quest 9, it gets an entry; quests of a
            // level without pinned rows get none. The value is a string with the text "null", not
            // a JSON null, and is written to the patch in quotes.
            foreach (var row in tables.Rows(table).Where(row => owners.Contains(row.Link(column))))
                pinned.TryAdd($"{row.Id}", "null");
        }

        return rows;
    }

    /// <summary>
    /// Reads the tables anew on each call: once for Patch, and again for the test of the rows.
    /// </summary>
    private static SourceTables Content() => new Sources(new ContentCopy().Files).Tables;
}
