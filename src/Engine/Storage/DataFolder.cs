namespace Quarn.Engine;

/// <summary>Where saves and preferences lie: the application's folder, or the one that a tool without a host has set.</summary>
internal static class DataFolder
{
    private static string? given;

    public static string Path
    {
        get => given ?? Application.PersistentDataPath;
        set => given = value;
    }

    [ResetsStatics]
    internal static void ResetStatics() => given = null;
}
