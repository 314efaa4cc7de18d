namespace ObrelEngine;

/// <summary>Where the patch for the chosen version of the deploy is.</summary>
public static class DeployPatchStorage
{
    public static string[]? Hostings;

    /// <summary>None when the version has no patch.</summary>
    public static string? Url;

    [ResetsStatics]
    private static void ResetStatics() => (Hostings, Url) = (null, null);
}
