/*
 * Compares the text file with the language table, the language asset and the keys that the client
 * asks for, and adds each fault to the problems of the sources. Check runs it all: first the
 * languages, then, unless the text file is broken, its columns, its keys and at last the single
 * cells. The cell tests return the end of a message, or null if the text passes, and Check puts
 * key, language and text in front. The first language with a column sets the placeholders for the
 * others.
 */
using System.Text.Json;
using System.Text.RegularExpressions;
using Quarn.ContentBuilder.Checks;
using Quarn.ContentBuilder.Packages;
using Quarn.ContentBuilder.Tables;

namespace Quarn.ContentBuilder.Texts;

/// <summary>Checks that every text that the game asks for is there in every language, and can be shown.</summary>
internal static partial class TextRules
{
    private const string LanguageList = "resources/LangIdMap.asset";

    /// <summary>
    /// The text keys that the client asks for. Those in its calls of <see cref="Localisation"/> are read from its code, and those that it passes on in
    /// constants and variables are listed.
    /// </summary>
    private static readonly string[] NeededKeys =
    [
        "UI_Loading", "quest_wait_time_description", "quest_collect_resources_description", "quest_kill_enemy_description",
        "quest_prepare_defence_description", "quest_defence_base_description", "quest_build_turret_description", "tutorial_first_step", "tutorial_second_step", "tutorial_third_step",
        "Offer_DiscountLabel", "UI_PurchaseComplete_Title", "UI_PurchaseComplete_Text", "UI_PurchaseComplete_Button", "UI_Shop_Buy", "UI_Shop_Free", "UI_Shop_Get",
        "UI_Subscriptions_EverydayReward", "UI_Subscriptions_GetReward", "UI_AddBooster_Reward_Get",
        .. Directory.GetFiles(Folders.ClientCode, "*.cs", SearchOption.AllDirectories)
            .SelectMany(file => KeysInCode().Matches(File.ReadAllText(file)))
            .SelectMany(call => call.Groups["key"].Captures, (_, key) => key.Value),
    ];

    /// <summary>
    /// The comparison is exact, so %Data% would count as unknown. Numbered placeholders such as {0}
    /// are not looked up here.
    /// </summary>
    private static readonly string[] FilledPlaceholders = ["%amount%", "%complete_value%", "%context%", "%data%", "%deploy%", "%progress_value%", "%version%"];

    public static void Check(Sources sources)
    {
        // Comes before the test for a broken file, because it needs only the table and the asset.
        LanguagesAreTheGames(sources);
        if (sources.Texts.Csv.IsBroken)
            return;
        string[] languages = LanguagesHaveColumns(sources);
        KeysAreComplete(sources);
        // Askew lines are left out, since the loop reads their cells by column name and relies on
        // each being there.
        foreach (var line in sources.Texts.Csv.Lines.Where(line => !line.IsAskew))
        {
            foreach (string language in languages)
            {
                string key = SourceTexts.KeyOf(line), text = line.Cells[language];
                // The first fault ends the chain, so a cell gets one report at most. Emptiness
                // comes first, as the later tests would say little about a blank text.
                string? fault = Emptiness(text) ?? WrongPlaceholders(text, line.Cells[languages[0]]) ?? OpenTag(text) ?? UnknownLetter(text) ?? UnsafeLink(key, text);
                if (fault != null)
                    sources.Problems.Add(SourceTexts.File, line.Number, $"{key}: {language} is \"{text}\", {fault}");
            }
        }
    }

    private static void LanguagesAreTheGames(Sources sources)
    {
        if (sources.Read<LanguageAsset>(LanguageList) is not { } asset)
            return;
        // Entries that are not supported do not count, even if they are marked byDefault.
        JsonElement[] entries = [.. asset.Fields.Map.Where(entry => IsTrue(entry, "supported"))];
        // The pattern matches every number but 1 and keeps it for the message, so both 0 and 2 are
        // reported.
        if (entries.Count(entry => IsTrue(entry, "byDefault")) is not 1 and var count)
            sources.Problems.Add(LanguageList, sources.LineOf(LanguageList, "fields", "map"),
                $"{count} supported languages are byDefault. Make it one: systems in a language that the game lacks get it.");
        // TryGetProperty throws on anything but an object. The filter above has let only objects
        // through.
        string[] supported = [.. entries.Select(entry => entry.TryGetProperty("target", out var code) ? code.ToString() : "")];
        var rows = sources.Tables.Rows("lang_settings");
        rows.NeedUnique("Remove one of the rows.", "tech_title");
        foreach (var row in rows)
        {
            row.Need("tech_title", supported.Contains(row["tech_title"]), $"a language that {LanguageList} supports. Add it there.");
            if ((Emptiness(row["tilte"]) ?? UnknownLetter(row["tilte"])) is { } fault)
                row.Error($"tilte is \"{row["tilte"]}\", {fault}");
        }

        // The loop above looks for rows without a supported language; this one looks for supported
        // languages without a row.
        foreach (string language in supported.Except(sources.Texts.Languages))
            sources.Tables.Error("lang_settings", $"No row has the tech_title \"{language}\", which {LanguageList} supports. Add one.");
    }

    /// <summary>
    /// Only a JSON true counts. The text "true", the number 1 and a missing flag are all false.
    /// </summary>
    private static bool IsTrue(JsonElement entry, string flag) =>
        entry.ValueKind == JsonValueKind.Object && entry.TryGetProperty(flag, out var value) && value.ValueKind == JsonValueKind.True;

    /// <summary>
    /// Reports missing columns once and returns the languages that have one, so that Check need not
    /// report each cell. Intersect keeps the order of lang_settings, which decides which language
    /// is the first.
    /// </summary>
    private static string[] LanguagesHaveColumns(Sources sources)
    {
        var columns = sources.Texts.Csv.Columns;
        foreach (string missing in sources.Texts.Languages.Prepend(SourceRow.KeyColumn).Except(columns))
            sources.Problems.Add(SourceTexts.File, 1, $"There is no column \"{missing}\". Add it: each language of lang_settings has one, behind \"key\".");
        return [.. sources.Texts.Languages.Intersect(columns)];
    }

    /// <summary>
    /// Looks both ways: for lines that are doubled or belong to no row, then for needed keys and
    /// shown rows that have no line.
    /// </summary>
    private static void KeysAreComplete(Sources sources)
    {
        var rowTexts = RowTexts(sources).ToList();
        // Maps each shipped key to the line where it first stands.
        var lines = new Dictionary<string, int>();
        foreach (var line in sources.Texts.Csv.Lines)
        {
            string key = SourceTexts.KeyOf(line), shipped = sources.Texts.ShippedKey(key);
            // Shipped forms are compared, so two spellings can collide: if the row "sword" has the
            // id 7, then "items.title.sword" and "items.title.7" are one text. A doubled key is
            // not tested further. Keys of a broken table are passed over, because its rows cannot
            // vouch for them.
            if (!lines.TryAdd(shipped, line.Number))
                sources.Problems.Add(SourceTexts.File, line.Number, $"{key} stands in line {lines[shipped]} already. Remove one.");
            else if (key.Split('.') is [var table, _, ..] && ContentPackage.Schema.Find(table) != null && !sources.Tables.Csv(table).IsBroken && !rowTexts.Exists(text => text.Shipped == shipped))
                sources.Problems.Add(SourceTexts.File, line.Number,
                    $"{key} is the text of no row. {Spelling.Suggest(key, rowTexts.Where(text => text.Row.Table == table).Select(text => text.Key))}");
        }

        foreach (string key in NeededKeys.Except(lines.Keys))
        {
            // A key that is itself needed is no candidate, or the advice would be to rename a text
            // that the game asks for.
            string? misspelt = lines.Keys.Except(NeededKeys).FirstOrDefault(other => Spelling.IsNear(other, key));
            sources.Problems.Add(SourceTexts.File, misspelt == null ? 1 : lines[misspelt],
                $"The game asks for {key}, which is missing. {(misspelt == null ? "Add it." : $"Rename {misspelt}, or add it.")}");
        }

        foreach (var (row, key, _) in rowTexts.Where(text => IsShown(text.Row) && !lines.ContainsKey(text.Shipped)))
            row.Error($"Its text is missing. Add the key {key} to {SourceTexts.File}.");
    }

    /// <summary>
    /// Key names the row as an editor would write it, and serves for messages and suggestions.
    /// Shipped has the row's id, and serves for comparing.
    /// </summary>
    private static IEnumerable<(SourceRow Row, string Key, string Shipped)> RowTexts(Sources sources) =>
        from table in ContentPackage.Schema.Tables
        from name in table.Localised
        from row in sources.Tables.Rows(table.Key)
        select (row, $"{table.Key}.{name}.{row.Key}", $"{table.Key}.{name}.{row.Id}");

    /// <summary>
    /// Rows of "exceptions" need a text only if view_mode or is_critical is above 0. Rows of other
    /// tables always need one.
    /// </summary>
    private static bool IsShown(SourceRow row) => row.Table != "exceptions" || row.Int("view_mode") > 0 || row.Int("is_critical") > 0;

    private static string? Emptiness(string text) => string.IsNullOrWhiteSpace(text) ? "needs a text. Write one." : null;

    private static string? WrongPlaceholders(string text, string first)
    {
        // The other languages are not asked to repeat a mistake of the first.
        if (Placeholder().Matches(first).Select(match => match.Value).FirstOrDefault(name => name[0] == '%' && !FilledPlaceholders.Contains(name)) is { } unknown)
            return text == first ? $"but the game fills no {unknown}. {Spelling.Suggest(unknown, FilledPlaceholders)}" : null;

        // Order and repetition do not matter: "{0} of %data%, %data%" gives "%data%, {0}". A
        // translation may thus rearrange the sentence.
        static string Of(string text) => string.Join(", ", Placeholder().Matches(text).Select(match => match.Value).Distinct().Order(StringComparer.Ordinal));
        // An empty first text asks nothing of the others, as it is reported by itself.
        return Of(text) == Of(first) || first.Length == 0 ? null : $"needs the placeholders of the first language: {(Of(first) is { Length: > 0 } needed ? needed : "none")}. Write the same ones.";
    }

    /// <summary>
    /// Keeps the open tags on a stack. In "&lt;b&gt;&lt;size=20&gt;x&lt;/b&gt;&lt;/size&gt;", the
    /// tag &lt;/b&gt; meets size on top, and is reported.
    /// </summary>
    private static string? OpenTag(string text)
    {
        var open = new Stack<string>();
        foreach (Match tag in Tag().Matches(text))
        {
            string name = tag.Groups["name"].Value;
            // Tag finds markup loosely, and this pattern accepts only what labels read. So <i>,
            // <B> and <color=red> are found but refused.
            if (!MarkupOfLabels().IsMatch(tag.Value))
                return $"in which players would read {tag.Value}. Write <b>, <color=#RRGGBB> or <size=20>, or no tag.";
            if (tag.Value[1] != '/')
                open.Push(name);
            else if (!open.TryPop(out string? last) || last != name)
                return $"in which </{name}> ends nothing. Close tags in the order opposite to their opening.";
        }

        return open.TryPeek(out string? left) ? $"in which <{left}> stays open. Add </{left}>." : null;
    }

    /// <summary>
    /// Goes by runes, not chars, so that a letter made of two surrogates is looked up as one.
    /// </summary>
    private static string? UnknownLetter(string text) => text.EnumerateRunes().Where(letter => !Font.CanShow(letter))
        .Select(letter => $"but the font has no \"{letter}\" (U+{letter.Value:X4}). Take another letter.").FirstOrDefault();

    private static string? UnsafeLink(string key, string text)
    {
        bool isLink = key.StartsWith("social_networks.link.", StringComparison.Ordinal);
        bool isSound = isLink ? Uri.TryCreate(text, UriKind.Absolute, out var address) && address.Scheme is "http" or "https" : !OtherScheme().IsMatch(text);
        return isSound ? null : "but the game opens only web pages. Begin the link with https://.";
    }

    // One call may choose between several. What follows a comma is no key, and what is joined to something is only a part of one.
    [GeneratedRegex("""Localisation\.Get\w*\((?:[^;",)+]*"(?<key>\w+)"(?!\s*\+))+""")]
    private static partial Regex KeysInCode();

    /// <summary>
    /// Needs a closing % right after the word, so "50% off" holds no placeholder.
    /// </summary>
    [GeneratedRegex(@"%\w+%|\{\d+\}")]
    private static partial Regex Placeholder();

    [GeneratedRegex(@"</?(?<name>b|i|u|s|br|color|size)\b[^>]*>", RegexOptions.IgnoreCase)]
    private static partial Regex Tag();

    /// <summary>What a label reads as markup. It shows all other tags as they stand.</summary>
    [GeneratedRegex(@"^<(/?b|/color|/size|color=#([0-9A-Fa-f]{6}|[0-9A-Fa-f]{8})|size=#?\d+(\.\d+)?)>\z")]
    private static partial Regex MarkupOfLabels();

    [GeneratedRegex(@"\b(?!https?://)[a-z]+://")]
    private static partial Regex OtherScheme();

    /// <summary>The engine reads the entries, and reports their errors.</summary>
    private sealed record LanguageAsset(string Type, LanguageFields Fields);

    /// <summary>
    /// The entries stay raw JSON, so one of an unexpected shape is skipped by IsTrue.
    /// </summary>
    private sealed record LanguageFields(JsonElement[] Map);
}
