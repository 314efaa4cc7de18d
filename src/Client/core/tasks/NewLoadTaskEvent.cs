/// <summary>A task that the loading screen counts was added to a queue.</summary>
public sealed class NewLoadTaskEvent : GlobalEvent
{
    public static ILoadTask? task;

    [ResetsStatics]
    private static void ResetStatics() => task = null;
}
