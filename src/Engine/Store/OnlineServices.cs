namespace Quarn.Engine;

/// <summary>The core that online services share. On a desktop there is nothing to sign in to, so it only notes its environment.</summary>
public static class OnlineServices
{
    /// <summary>The environment's name; null until <see cref="Initialize"/>.</summary>
    public static string? EnvironmentName { get; private set; }

    /// <summary>Records the environment. Always completes asynchronously.</summary>
    public static async Task Initialize(string environmentName)
    {
        ArgumentException.ThrowIfNullOrWhiteSpace(environmentName);
        EnvironmentName = environmentName;
        await Task.Yield();
    }

    [ResetsStatics]
    private static void ResetStatics() => EnvironmentName = null;
}
