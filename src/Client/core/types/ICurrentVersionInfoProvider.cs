using System.Diagnostics.CodeAnalysis;
using ObrelEngine.Utils;

/// <summary>One part of the version label on the screen.</summary>
[CachedType(CachedTypeMode.Normal)]
public interface ICurrentVersionInfoProvider
{
    /// <summary>Gets the text; returns false when this part shows nothing.</summary>
    bool GetInfo([NotNullWhen(true)] out string? info);

    /// <summary>The text's colour in hexadecimal, without "#"; may be empty.</summary>
    string Color { get; }

    int Sort { get; }
}
