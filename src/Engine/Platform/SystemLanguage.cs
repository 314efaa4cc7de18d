namespace Quarn.Engine;

/// <summary>The language of a device. The numbers are stored in content: add at the end only.</summary>
public enum SystemLanguage
{
    Unknown, English, Russian, German, French, Spanish, Italian, Portuguese, Polish, Ukrainian, Turkish, Japanese,
    Korean, ChineseSimplified, ChineseTraditional, Arabic,
}
