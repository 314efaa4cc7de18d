namespace Quarn.Engine;

/// <summary>All web requests in flight, over one shared HttpClient.</summary>
internal static class WebTraffic
{
#pragma warning disable RS0030 // This is the client that everybody shares.
    private static readonly HttpClient Client = new(new SocketsHttpHandler
    {
        UseCookies = false,

        // A server that moves to another address is noticed after this time.
        PooledConnectionLifetime = TimeSpan.FromMinutes(5),
    })
    {
        Timeout = Timeout.InfiniteTimeSpan,
    };
#pragma warning restore RS0030

    private static readonly HashSet<WebRequest> Open = [];

    public static void Start(WebRequest request)
    {
        lock (Open)
            Open.Add(request);

        // The first request of a run finds proxies and certificates, which takes longer than a frame.
        ThreadPool.UnsafeQueueUserWorkItem(static request => _ = Run(request), request, preferLocal: false);
    }

    /// <summary>Blocks until a request ends or the timeout has passed; returns at once when there is none. For hosts whose frames take no time.</summary>
    public static void WaitForAnswer(TimeSpan longest)
    {
        lock (Open)
            if (Open.Count > 0)
                Monitor.Wait(Open, longest);
    }

    [ResetsStatics]
    internal static void ResetStatics()
    {
        WebRequest[] left;
        lock (Open)
            left = [.. Open];
        foreach (var request in left)
            request.Dispose();
    }

    private static async Task Run(WebRequest request)
    {
        var answer = await request.Exchange(Client).ConfigureAwait(false);
        Background.End(() => request.Publish(answer));
        lock (Open)
        {
            Open.Remove(request);
            Monitor.PulseAll(Open);
        }
    }
}
