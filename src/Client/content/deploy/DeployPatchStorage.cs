namespace ObrelEngine;

/// <summary>Where the patch for the chosen version of the deploy is.</summary>
public static class DeployPatchStorage
{
    public static string[]? Hostings;

    /// <summary>The patch's URL; null when the version has no patch.</summary>
    public static string? Url;

    [ResetsStatics]
    private static void ResetStatics() => (Hostings, Url) = (null, null);
}
