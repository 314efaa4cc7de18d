using System.Diagnostics.CodeAnalysis;
using ObrelEngine.Utils;

/// <summary>One part of the version label on the screen.</summary>
[CachedType(CachedTypeMode.Normal)]
public interface ICurrentVersionInfoProvider
{
    /// <summary>False when this part shows nothing.</summary>
    bool GetInfo([NotNullWhen(true)] out string? info);

    /// <summary>Hexadecimal, without "#"; may be empty.</summary>
    string Color { get; }

    int Sort { get; }
}
