/*
 * Checks that the tables behind the interface fit what the client does with them: which elements a
 * HUD state shows, which state a window opens with, and how money and icons are drawn. Check walks
 * the tables one after another and hands each row to a small rule, which reports straight to that
 * row or table. The rules share no results, so their order affects only the order of the messages.
 * An empty link mostly passes here, because these rules judge just the row that a link leads to.
 */
using System.Text.RegularExpressions;
using Quarn.ContentBuilder.Tables;

namespace Quarn.ContentBuilder.Checks.Tables;

/// <summary>Validates the tables of the HUD, windows, icons and money counters.</summary>
internal static partial class InterfaceRules
{
    /// <summary>
    /// Ids of rows in hud_state. FixedRowRules ties the same numbers to keys, such as 14 to "empty"
    /// and 35 to "idle", so a number changed here has to change there too.
    /// </summary>
    private const int Options = 14, Menu = 35, Building = 43, Defence = 44, Result = 45, Play = 47, Shop = 48;

    private static readonly string[] NeededInPlay = ["resources_progress_bar", "player_base_health_bar", "quest_panel", "message_panel", "settings_button"];

    public static void Check(Sources sources)
    {
        var tables = sources.Tables;
        foreach (var state in tables.Rows("hud_state"))
        {
            state.Need("stat_title", state["stat_title"].Length > 0, "a name for the statistics. Write a short word.");
            HudShowsWhatIsNeeded(tables, state);
            HudHidesWhatDisturbs(tables, state);
        }

        foreach (var window in tables.Rows("windows"))
            WindowHasItsHud(window);
        foreach (var money in tables.Rows("money"))
            MoneyCanBeShown(money);
        foreach (var settings in tables.Rows("common_ads_settings"))
            TicketIsMoneyOfItsOwn(settings);
        foreach (var sprite in tables.Rows("sprites"))
            IconHasOneSource(sources, sprite);
    }

    private static void HudShowsWhatIsNeeded(SourceTables tables, SourceRow state)
    {
        // A link that leads nowhere gives a null key, which equals no needed element, so a broken
        // row does not count as showing anything.
        var shown = tables.Rows("hud_state_element", "hud_state", state).Select(row => row.Link("ui_element")?.Key);
        // A state without a case of its own gets the empty array, and the loop below then has
        // nothing to report. That typed arm and NeededInPlay also give the tuple its type, which
        // the bracketed lists could not do alone.
        var (needed, reason) = state.Id switch
        {
            Result => (["coins_widget"], "the coins would fly into a hidden counter"),
            Shop => (["SHOP", "coins_widget"], "the player buys with both"),
            Play or Building or Defence => (NeededInPlay, "the player needs it in play"),
            _ => (Array.Empty<string>(), ""),
        };
        foreach (string? element in needed.Except(shown))
            tables.Error("hud_state_element", $"{state} does not show {element}, but {reason}. Add a row for it.");
    }

    private static void HudHidesWhatDisturbs(SourceTables tables, SourceRow state)
    {
        foreach (var row in tables.Rows("hud_state_element", "hud_state", state))
        {
            // The options state comes first because there every element is wrong, whatever it is.
            // The else branches keep it to one error for each row.
            if (state.Id == Options)
                row.Error($"{state} shows {row["ui_element"]}, but nothing may be seen behind the options. Remove this row.");
            else if (row.Link("ui_element")?.Key == "PURCHASE_COMPLETE")
                row.Error($"{state} shows PURCHASE_COMPLETE, but that would thank the player without a purchase. Remove this row.");
            else if (state.Id is Menu or Result && row.Link("ui_element")?.Key == "settings_button")
                row.Error($"{state} shows settings_button, but options opened there would take the Play button away, or pay a reward twice. Remove this row.");
        }
    }

    private static void WindowHasItsHud(SourceRow window)
    {
        // Window 15 has to open state 35, 28 state 14, and 29 state 45. Other windows map to 0,
        // which fails the pattern, so they are left unchecked.
        if (window.Id switch { 15 => Menu, 28 => Options, 29 => Result, _ => 0 } is not (> 0 and var state))
            return;
        // A window without a linked state passes here, since SchemaRules lists windows.hud_state
        // as a needed link and reports it there.
        window.Need("hud_state", window.Link("hud_state") is not { } hud || hud.Id == state, $"the state with id {state}, which the game expects there. Link that one.");
        window.Need("full_screen", !window.Flag("full_screen"), "0: the level stays in view behind this window. Write 0.");
        window.Need("add_to_queue", !window.Flag("add_to_queue"), "0: this window has to open at once. Write 0.");
    }

    private static void MoneyCanBeShown(SourceRow money)
    {
        money.Need("hide_before_receive", money.Id != GameIds.Coins || !money.Flag("hide_before_receive"),
            "0, or a new player sees an empty panel in place of the coins. Write 0.");
        // The comparison with false lets a null through: money without a linked icon passes, and
        // an icon with atlas 0 does not.
        money.Need("icon", money.Link("icon")?.Flag("atlas") != false, "an icon of the atlas, since texts show it too. Take one with atlas 1.");
        money.Need("text_color", TextColor().IsMatch(money["text_color"]), "6 or 8 hex digits, or nothing. Write it like 0B6B53.");
    }

    /// <summary>
    /// If no money is linked, the id is null, matches none of the four and passes.
    /// </summary>
    private static void TicketIsMoneyOfItsOwn(SourceRow settings) => settings.Need("ads_tickets",
        settings.Link("ads_tickets")?.Id is not (GameIds.Moss or GameIds.Ember or GameIds.Coins or GameIds.Keystone), "a money that is for nothing else. Add one to money.");

    private static void IconHasOneSource(Sources sources, SourceRow sprite)
    {
        // The atlas flag decides which column names the picture: bundle for 0, file_path for 1.
        // The other column is not looked at.
        if (!sprite.Flag("atlas"))
        {
            sprite.Need("bundle", sprite["bundle"].Length > 0, "the name of a file in icons/single, since atlas is 0. Name one, or write atlas 1.");
            return;
        }

        string file = $"icons/{sprite["file_path"]}.svg";
        // An empty file_path gets its own message, or the error would speak of a missing
        // "icons/.svg".
        if (sprite["file_path"].Length == 0)
            sprite.Need("file_path", isSound: false, "the name of a file in icons, since atlas is 1. Name one, without extension.");
        else if (!sources.Exists(file))
            sprite.Error($"file_path is \"{sprite["file_path"]}\", but {sources.Lack(file)}");
    }

    /// <summary>
    /// The inner group is optional, and so is the whole: "", "0B6B53" and "0B6B53FF" match, "0B6B5"
    /// does not. \z is used because $ would also accept a line break at the end.
    /// </summary>
    [GeneratedRegex(@"^([0-9A-Fa-f]{6}([0-9A-Fa-f]{2})?)?\z")]
    public static partial Regex TextColor();
}
