using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using GameSettingsCommon;
using Newtonsoft.Json;
using ObrelEngine;

/// <summary>
/// Texts by key, in the language that was chosen at the start: from the deploy's language file, else from the few
/// that are built in. Main thread only.
/// </summary>
public static class Localisation
{
    public const string EMBEDDED_LANG_FILENAME = "langs/embeddedLang_{0}";

    private const string FallbackLang = "en";

    /// <summary>A hook that transforms each text of the deploy before it is returned.</summary>
    public static Func<string, string>? textHandler;

    /// <summary>A language that overrides the player's choice and the device's language.</summary>
    public static string? OverrideLang;

    /// <summary>The player's choice. It takes effect at the next start.</summary>
    public static string? userPreferredLang;

    private static Dictionary<string, string>? embeddedLocs;
    private static Translate? getter_;
    private static LangIdMap? langIdMap_;

    public delegate bool Translate(string key, [NotNullWhen(true)] out string? translation);

    public static event Action? GetterChanged;

    /// <summary>The code of the language in use, such as "en". Empty before <see cref="Init"/>.</summary>
    public static string Lang { get; private set; } = "";

    /// <summary>Completes when <see cref="Lang"/> is final for this start.</summary>
    public static Task LangSettled { get; private set; } = Task.CompletedTask;

    /// <summary>The function that looks up the texts of the deploy.</summary>
    public static Translate? Getter
    {
        get => getter_;
        set
        {
            getter_ = value;
            GetterChanged.SafeInvoke();
        }
    }

    /// <summary>Chooses the language and loads its built-in texts. Does nothing more until <see cref="Dispose"/>.</summary>
    public static void Init()
    {
        if (embeddedLocs is not null)
            return;
        Lang = OverrideLang ?? (IsSupported(userPreferredLang) ? userPreferredLang : GetDefaultLanguage());
        LogReporterModel.Set("locale", Lang);
        embeddedLocs = [];
        FillEmbedded(embeddedLocs, Lang);
    }

    public static void Dispose() => embeddedLocs = null;

    /// <summary>Switches to the language that the player has stored, as soon as the local data have loaded.</summary>
    public static Task FollowStoredLang(Task localData) => LangSettled = ChangeToStoredLang(localData);

    /// <summary>The text of a key, else the key itself.</summary>
    public static string Get(string key, bool silent = false)
    {
        if (TryTranslate(key, out var text) || TryGetEmbedded(key, out text))
            return text;
        if (!silent)
            Exc.Report(ExcMap.RUNTIME_WARNING, data: "Unable to find localisation for " + key);
        return key;
    }

    /// <summary>A built-in text in any language, else the text in the one in use.</summary>
    public static string GetEmbedded(string key, string language)
    {
        Dictionary<string, string> texts = [];
        FillEmbedded(texts, language);
        return texts.TryGetValue(key, out var text) ? text : Get(key);
    }

    /// <summary>Looks up a text. An empty text of the deploy counts as missing.</summary>
    public static bool TryGet(string key, [NotNullWhen(true)] out string? text) =>
        TryTranslate(key, out text) ? text.Length > 0 : TryGetEmbedded(key, out text);

    /// <summary>Looks up a text and formats it. A translation whose placeholders are broken is returned as it is.</summary>
    public static string GetFormatted(string key, params ReadOnlySpan<object?> args)
    {
        var format = Get(key);
        try
        {
            return string.Format(format, args);
        }
        catch (FormatException)
        {
            Log.Warning("The text of {0} has broken placeholders: {1}", key, format);
            return format;
        }
    }

    /// <summary>Writes a number in the device's format, or in the invariant one where the fonts lack a sign, such as Arabic's decimal sign.</summary>
    internal static string InDeviceFormat(IFormattable number, string format)
    {
        var text = number.ToString(format, Application.DeviceCulture);
        return text.EnumerateRunes().All(Font.CanShow) ? text : number.ToString(format, CultureInfo.InvariantCulture);
    }

    /// <summary>The device's language if it is supported, else the fallback language.</summary>
    public static string GetDefaultLanguage()
    {
        var chosen = Supported().FirstOrDefault(lang => lang.engineLangId != SystemLanguage.Unknown && lang.engineLangId == Application.Language)
            ?? Supported().LastOrDefault(lang => lang.byDefault)
            ?? GetLangMap().map.FirstOrDefault();
        return chosen?.target ?? FallbackLang;
    }

    public static LangIdMap GetLangMap()
    {
        if (langIdMap_.Exists())
            return langIdMap_;
        if (ProjectConfigs.Get<LangIdMap>() is { } configured)
            return langIdMap_ = configured;
        if (Application.IsPlaying)
            Exc.Report(ExcMap.MINOR_RUNTIME_ERROR, data: "Unable to load lang map. Using default!");
        return langIdMap_ = new LangIdMap { map = [new LangId { title = "Default", target = FallbackLang }] };
    }

    /// <summary>The codes of the supported languages. English is always one of them.</summary>
    public static HashSet<string> GetLangKeys(bool useIosName = false) =>
        [FallbackLang, .. Supported().Select(lang => useIosName && !string.IsNullOrEmpty(lang.iosName) ? lang.iosName : lang.target)];

    public static string GetLangKey(string iosKey) => Supported().FirstOrDefault(lang => lang.iosName == iosKey)?.target ?? iosKey;

    /// <summary>Drops the deploy's texts when it is unloaded. No event is raised: there is nothing better to show.</summary>
    internal static void DropGetter() => getter_ = null;

    private static IEnumerable<LangId> Supported() => GetLangMap().map.Where(lang => lang.supported);

    // The code becomes part of file names, and a stored one may be anything.
    private static bool IsSupported([NotNullWhen(true)] string? code) => code is not null && GetLangKeys().Contains(code);

    private static async Task ChangeToStoredLang(Task localData)
    {
        await localData;
        var stored = LocalData.GetValueSafe<string?>(GameSettingBase<string>.LOCAL_DATA_PREFIX + GameSettings.Lang, null);
        if (!IsSupported(stored) || stored == Lang)
            return;
        userPreferredLang = stored;
        Dispose();
        Init();
    }

    private static bool TryTranslate(string key, [NotNullWhen(true)] out string? text)
    {
        text = null;
        if (getter_ is null || !getter_(key, out text))
            return false;
        if (textHandler is not null && text.Length > 0)
            text = textHandler(text);
        return true;
    }

    private static bool TryGetEmbedded(string key, [NotNullWhen(true)] out string? text)
    {
        text = null;
        return embeddedLocs is not null && embeddedLocs.TryGetValue(key, out text);
    }

    private static void FillEmbedded(Dictionary<string, string> texts, string language)
    {
        if (Resources.LoadText(string.Format(EMBEDDED_LANG_FILENAME, language)) is not { } json)
            return;
        try
        {
            var entries = JsonRecords.Read<EmbeddedLocalizationsMap>(json).objects ?? throw new JsonException("The file has no \"objects\".");
            foreach (var entry in entries)
                texts.Add(entry.id, entry.text);
        }
        catch (Exception failure)
        {
            if (CompileConstants.EDITOR)
                Log.Info("Unable to load embedded lang map:{0}", failure);
            else
                Exc.Report(ExcMap.CONTENT_MISSING_DATA, data: "Unable to load embedded lang map", exc: failure);
        }
    }

    [ResetsStatics]
    private static void ResetStatics()
    {
        GetterChanged = null;
        textHandler = null;
        OverrideLang = userPreferredLang = null;
        Lang = "";
        LangSettled = Task.CompletedTask;
        embeddedLocs = null;
        getter_ = null;
        langIdMap_ = null;
    }
}
