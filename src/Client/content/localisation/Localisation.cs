using Newtonsoft.Json.Linq;

[Placeholder("localisation")]
public static class Localisation
{
    private static string? loading;

    public static void Init()
    {
        if (Resources.LoadText("langs/embeddedLang_en") is { } text)
            loading = (string?)JObject.Parse(text).SelectToken("$.objects[?(@.id == 'UI_Loading')].text");
    }

    /// <summary>The text of a key, else the key itself.</summary>
    public static string Get(string key, bool silent) => key == "UI_Loading" && loading is not null ? loading : key;

    [ResetsStatics]
    private static void ResetStatics() => loading = null;
}
