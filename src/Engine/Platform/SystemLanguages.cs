/*
 * Chooses the language from the culture's two-letter code, so regions fall together: "pt-BR" and
 * "pt-PT" both give Portuguese. Only Chinese needs a second step, because its two scripts share
 * the code "zh".
 */
using System.Globalization;

namespace Quarn.Engine;

/// <summary>Maps a culture to its <see cref="SystemLanguage"/>.</summary>
internal static class SystemLanguages
{
    public static SystemLanguage Of(CultureInfo culture) => culture.TwoLetterISOLanguageName switch
    {
        "en" => SystemLanguage.English,
        "ru" => SystemLanguage.Russian,
        "de" => SystemLanguage.German,
        "fr" => SystemLanguage.French,
        "es" => SystemLanguage.Spanish,
        "it" => SystemLanguage.Italian,
        "pt" => SystemLanguage.Portuguese,
        "pl" => SystemLanguage.Polish,
        "uk" => SystemLanguage.Ukrainian,
        "tr" => SystemLanguage.Turkish,
        "ja" => SystemLanguage.Japanese,
        "ko" => SystemLanguage.Korean,
        "zh" => IsTraditionalChinese(culture) ? SystemLanguage.ChineseTraditional : SystemLanguage.ChineseSimplified,
        "ar" => SystemLanguage.Arabic,
        _ => SystemLanguage.Unknown,
    };

    // "zh-TW" names no script itself, but its parent does.
    private static bool IsTraditionalChinese(CultureInfo culture)
    {
        // Climbs from the specific culture to the general one and ends at the invariant culture,
        // whose name is empty. "zh-TW" reaches "zh-Hant" and gives true; "zh-CN" passes "zh-Hans"
        // and "zh" and gives false.
        for (; culture.Name.Length > 0; culture = culture.Parent)
        {
            if (culture.Name is "zh-Hant" or "zh-CHT")
                return true;
        }
        return false;
    }
}
