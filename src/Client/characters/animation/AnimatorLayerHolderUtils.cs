using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Text.RegularExpressions;

namespace AnimationsModule;

public static partial class AnimatorLayerHolderUtils
{
    /// <summary>Gets the fallback tags for a tag without a clip, all in lower case.</summary>
    public static bool TryGetFallback(string tag, [NotNullWhen(true)] out string[]? fallbacks)
    {
        fallbacks = tag switch
        {
            "quickmelee" => [AnimatorStateTag.ATTACK],
            "stayaim" or "enteraim" => [AnimatorStateTag.AIM],
            _ => null,
        };
        return fallbacks is not null;
    }

    /// <summary>Returns the first number in the clip's name, or 0.</summary>
    public static int GetIndex(string clipName) =>
        int.TryParse(Digits().Match(clipName).ValueSpan, CultureInfo.InvariantCulture, out var index) ? index : 0;

    [GeneratedRegex(@"\d+")]
    private static partial Regex Digits();
}
