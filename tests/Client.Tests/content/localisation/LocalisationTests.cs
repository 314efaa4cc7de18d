/*
 * Checks where Localisation takes its texts from and how it picks a language. The host supplies
 * the built-in English file, while the deploy dictionary answers through Localisation.Getter once
 * Start has run. Localisation is static, so each test sets what it depends on, such as the
 * override or the language map, before it calls Init or asks for the default.
 */
using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using Quarn.Client.Tests.Core;

namespace Quarn.Client.Tests.Content;

public sealed class LocalisationTests : IDisposable
{
    private readonly HeadlessHost host = new(new HostOptions
    {
        GameAssemblies = [typeof(Context).Assembly],
        Texts = new Dictionary<string, string>
        {
            ["langs/embeddedLang_en"] = """{"objects": [{"id": "both", "text": "built in"}, {"id": "empty", "text": "built in"}, {"id": "early", "text": "built in"}]}""",
        },
    });

    /// <summary>
    /// The key early is left out so that the built-in text has to serve it, and empty is there
    /// without any text.
    /// </summary>
    private readonly Dictionary<string, string> deploy = new() { ["both"] = "deploy", ["empty"] = "", ["format"] = "{0} of {1}", ["broken"] = "{0 of" };
    private readonly Reports reports = new();

    public void Dispose() => host.Dispose();

    /// <summary>
    /// A deploy text goes through textHandler and comes back in capitals, while a built-in one
    /// stays as it is. An empty deploy text hides the built-in one, yet TryGet says false. An
    /// unknown key comes back as its own text.
    /// </summary>
    [Theory]
    [InlineData("both", "DEPLOY", true)]
    [InlineData("early", "built in", true)]
    [InlineData("empty", "", false)]
    [InlineData("unknown", "unknown", false)]
    public void TheDeployComesBeforeTheBuiltInTexts(string key, string text, bool found)
    {
        Start();
        Localisation.textHandler = given => given.ToUpperInvariant();
        Assert.Equal((text, found), (Localisation.Get(key), Localisation.TryGet(key, out _)));
        // The key is asked for twice, by Get and by TryGet, but only one report may come of it.
        Assert.Equal(key == "unknown" ? 1 : 0, reports.All.Count);
    }

    [Fact]
    public void BrokenPlaceholdersLeaveTheTextAsItIs()
    {
        Start();
        // The second text has a brace that never closes, which string.Format rejects, so the text
        // must come back unformatted.
        Assert.Equal(("1 of 2", "{0 of"), (Localisation.GetFormatted("format", 1, 2), Localisation.GetFormatted("broken", 1)));
    }

    // "+" is supported, "*" the default, "!" the device's language.
    [Theory]
    [InlineData("", null, null, "en")]
    [InlineData("de! fr+", null, null, "de")]
    [InlineData("de+* fr+* it*!", null, null, "fr")]
    [InlineData("de+* fr+!", null, null, "fr")]
    [InlineData("de+ fr+!", "de", null, "de")]
    [InlineData("de fr+!", "de", null, "fr")]
    [InlineData("de+ fr+!", "de", "it", "it")]
    public void TheLanguageIsChosenInThisOrder(string languages, string? preferred, string? forced, string chosen)
    {
        // The first two letters are the language and the signs after them its flags, so "de+*" is
        // German, supported and the default. Entries without "!" get Korean, which keeps them from
        // matching the device.
        Localisation.GetLangMap().map = Array.ConvertAll(languages.Split(' ', StringSplitOptions.RemoveEmptyEntries), language => new LangId
        {
            target = language[..2],
            supported = language.Contains('+'),
            byDefault = language.Contains('*'),
            engineLangId = language.Contains('!') ? Application.Language : SystemLanguage.Korean,
        });
        (Localisation.userPreferredLang, Localisation.OverrideLang) = (preferred, forced);
        Localisation.Init();
        // A forced language wins even if the map lacks it. Then come the preferred one, the
        // device's and the default, each only if supported. In "de+* fr+* it*!" Italian is not
        // supported, and of the two defaults left the later one, fr, is taken.
        Assert.Equal(chosen, Localisation.Lang);
    }

    [Fact]
    public void AnUnknownSystemGetsTheDefaultAndNoLanguageWithoutASystem()
    {
        // The first host has to go before one with another culture starts. Dispose runs on it
        // again after the test, so it must bear being disposed twice.
        host.Dispose();
        using var swahili = new HeadlessHost(new HostOptions { GameAssemblies = [typeof(Context).Assembly], DeviceCulture = CultureInfo.GetCultureInfo("sw-KE") });
        // No entry matches a Swahili device. The supported eo comes first, so en can only win by
        // being the default.
        Localisation.GetLangMap().map = [new LangId { target = "eo", supported = true }, new LangId { target = "en", supported = true, byDefault = true }];
        Assert.Equal("en", Localisation.GetDefaultLanguage());
    }

    private void Start()
    {
        // The override comes before Init, so the tests that use Start get English on any device.
        Localisation.OverrideLang = "en";
        Localisation.Init();
        Localisation.Getter = (string key, [NotNullWhen(true)] out string? text) => deploy.TryGetValue(key, out text);
    }
}
