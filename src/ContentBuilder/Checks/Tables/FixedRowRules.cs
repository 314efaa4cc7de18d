/*
 * Compares the content tables with the ids and texts that the client has built in, and reports
 * what is gone or changed. Check runs three passes that do not depend on one another, each driven
 * by its own static list: rows with id 1, pairs of id and key, and texts in a named column. A
 * finding is put on a row where one can be blamed, otherwise on the table as a whole. When the
 * client starts to rely on another row, add it to the list that matches how the client looks it
 * up.
 */
namespace Quarn.ContentBuilder.Checks.Tables;

/// <summary>Checks the rows that the client's code refers to by a hard-coded id or text.</summary>
internal static class FixedRowRules
{
    /// <summary>
    /// A table listed here needs a row with id 1. The key of that row is free in this pass, and
    /// further rows may follow it.
    /// </summary>
    private static readonly string[] WithSettingsRow =
    [
        "quarn_settings", "quarn_player_settings", "quarn_player_base_settings", "shop", "shop_settings", "common_ads_settings", "content_pack_settings",
        "mob_graphics_settings", "orvane_audio_settings", "universal_statistics_settings", "interactive_objects_types", "sprite_atlases", "rarity",
    ];

    /// <summary>
    /// Each pair ties an id to a key, and both have to belong to the same row. Ids that are not
    /// listed, such as money 4, are not checked here.
    /// </summary>
    private static readonly (string Table, (int Id, string Key)[] Rows)[] Ids =
    [
        ("money", [(1, "GreenSphere"), (2, "RedSphere"), (3, "Coins"), (5, "Keystone")]),
        ("sprites", [(6, "base")]),
        ("mob_types", [(1, "melee"), (2, "range")]),
        ("item_types", [(1, "weapon")]),
        ("slots", [(2, "weapon"), (3, "skin"), (5, "hat"), (6, "body")]),
        ("game_settings_types", [(1, "slider"), (2, "toggle"), (3, "value")]),
        ("shop_item_label_types", [(1, "title")]),
        ("hud_state", [(14, "empty"), (35, "idle"), (43, "building_phase"), (44, "defence_phase"), (45, "win_defeat"), (47, "start_core_gameplay"), (48, "shop")]),
        ("windows", [(15, "start"), (28, "options"), (29, "result")]),
        ("stat_events",
        [
            (2, "purchase"), (4, "session"), (5, "resource"), (6, "push"), (8, "error"), (9, "admon"), (11, "ticket"), (17, "iap_processing"), (19, "iap"),
            (26, "first_day_admons_1"), (27, "first_day_admons_2"), (28, "first_day_admons_3"), (29, "first_day_admons_5"), (30, "first_day_admons_7"),
            (31, "first_day_admons_10"), (32, "first_day_admons_15"), (33, "file_download"), (34, "tutor"), (37, "fps"), (54, "subscription"), (55, "sub_claim"),
        ]),
    ];

    /// <summary>
    /// Texts are compared exactly, case included, so "settings_button" and "SETTINGS_BUTTON" are
    /// two separate needs of ui_element. The entry for condition_types is joined from the two lists
    /// in RewardRules, so a type added there is demanded here as well.
    /// </summary>
    private static readonly (string Table, string Column, string[] Texts)[] NeededTexts =
    [
        ("anchor_mode", "tech_title", ["plain_parent", "by_anchor_name", "all_children_by_name", "mixed"]),
        ("bonus_element_type", "tech_title", ["money", "bonus", "no_ads"]),
        ("condition_types", "key_id", [.. RewardRules.MeasuredConditions, .. RewardRules.UnmeasuredConditions]),
        ("game_settings", "tech_title", ["lang", "music_toggle", "music_volume", "sound_music", "sound_toggle", "sound_volume", "vibration"]),
        ("music", "tech_title", ["calm", "storm"]),
        ("ui_element", "tech_title",
        [
            "coins_widget", "resources_progress_bar", "defence_state_ui", "defence_stage_time_left_panel", "message_panel", "player_base_health_bar",
            "quest_panel", "settings_button", "COMMON_BUTTON", "FLYING_ICONS", "SHOP", "INAPP_BUTTON", "PURCHASE_COMPLETE", "SOCIAL_NETWORK_LINK",
            "DARK_BACKGROUND", "GAME_OPTIONS_WINDOW", "HEADER_MONEY", "SETTINGS_BUTTON", "game_options",
        ]),
        ("exceptions", "title",
        [
            "CONTENT_CORRUPT_GRAPHICS", "RUNTIME_ERROR", "SHARED_OBJECT_ERROR", "TASK_ERROR", "SAFE_INVOKE_ERROR", "UNHANDLED_ENGINE_ERROR", "OUT_OF_MEMORY",
            "RUNTIME_WARNING", "MINOR_RUNTIME_ERROR", "CONTENT_MISSING_DATA", "UNHANDLED_ENGINE_WARNING", "IO_DETAILED_EXCEPTION",
            "HTTP_CONNECTION_TIME_MAXED_OUT", "HTTP_UNABLE_TO_CONNECT", "HTTP_UNABLE_TO_DOWNLOAD_FILE", "UNABLE_TO_CHECK_VERSION", "STORE_INAPPS_PF_MISMATCH",
            "STORE_INITIALIZATION_FAILURE_HIDDEN", "PAYMENT_FAILURE_HIDDEN", "USER_REPORT_ISSUE", "FREE_SPACE_ERROR", "STORE_INAPPS_NOT_LOADED",
            "STORE_INITIALIZATION_FAILURE", "STORE_INITIALIZATION_FAILURE_NOINFO", "STORE_INITIALIZATION_FAILURE_REASON",
        ]),
    ];

    public static void Check(Sources sources)
    {
        SettingsRowsExist(sources);
        IdsAreKept(sources);
        TextsAreKept(sources);
    }

    private static void SettingsRowsExist(Sources sources)
    {
        foreach (string table in WithSettingsRow.Where(table => sources.Tables.Find(table, 1) == null))
            sources.Tables.Error(table, "There is no row with id 1, and that is the one the game reads. Add it.");
    }

    private static void IdsAreKept(Sources sources)
    {
        foreach (var (table, rows) in Ids)
        {
            foreach (var (id, key) in rows)
            {
                // The key is tried first, so that a renumbered row is reported where it stands:
                // "Coins" with id 4 is told to take back 3. If the key is gone but the id is still
                // there, the row was only renamed, and since the game asks by id that passes. Only
                // when both lookups fail is the row missing.
                if (sources.Tables.Find(table, key) is { } row)
                    row.Need("id", row.Id == id, $"{id}: the game knows this row by it. Give it back.");
                else if (sources.Tables.Find(table, id) == null)
                    sources.Tables.Error(table, $"There is no row with id {id}, which the game asks for. Add \"{key}\" again.");
            }
        }
    }

    private static void TextsAreKept(Sources sources)
    {
        foreach (var (table, column, needed) in NeededTexts)
        {
            var rows = sources.Tables.Rows(table);
            // This covers the whole column, so a repeated text is reported even if it is not one
            // of the needed ones.
            rows.NeedUnique("Remove one of the rows.", column);
            // Except yields the needed texts that no row has, each once. An empty table therefore
            // gets one error for each needed text.
            foreach (string text in needed.Except(rows.Select(row => row[column])))
            {
                // Rows that already hold a needed text are left out of the search for a
                // misspelling. Otherwise "sound_toggle" could be blamed for a missing
                // "music_toggle", and correcting it would lose a text that the game needs too.
                if (rows.FirstOrDefault(row => !needed.Contains(row[column]) && Spelling.IsNear(row[column], text)) is { } misspelt)
                    misspelt.Need(column, isSound: false, $"\"{text}\": the game asks for it letter for letter. Write it so.");
                else
                    sources.Tables.Error(table, $"No row has the {column} \"{text}\", which the game asks for. Add it again.");
            }
        }
    }
}
