namespace HttpNetwork;

/// <summary>URL checks and retry delays for HTTP requests.</summary>
public static class HttpRequestUtils
{
    public static readonly int[] RETRY_DELAY_TIMINGS_FAST = [1, 1, 1, 1, 1];
    public static readonly int[] RETRY_DELAY_TIMINGS = [3, 3, 3, 3, 3];
    public static readonly int[] RETRY_DELAY_TIMINGS_LONG = [3, 5, 7, 9, 12];

    /// <summary>The delay in seconds before the first retry, the second one and so on.</summary>
    public static int GetRetryDelay(int retryCount, int[] timings) =>
        retryCount >= 1 && retryCount <= timings.Length ? timings[retryCount - 1] : 1;

    /// <summary>
    /// True for absolute http and https URLs only. An empty or relative one means that there is no such server, and a downloaded "file:"
    /// URL must not read this device's files.
    /// </summary>
    public static bool IsWebAddress(string? url) =>
        Uri.TryCreate(url, UriKind.Absolute, out var address)
        && (address.Scheme == Uri.UriSchemeHttp || address.Scheme == Uri.UriSchemeHttps);

    /// <summary>True when nobody can eavesdrop: the URL is https, or a server on this very machine.</summary>
    public static bool IsSafeAddress(string? url) =>
        IsWebAddress(url) && new Uri(url!) is { Scheme: "https" } or { IsLoopback: true };

    /// <summary>Not supported: always throws, as no status makes a command ignorable.</summary>
    public static bool IgnoreCommand(int status) => throw new NotImplementedException();
}
