namespace SystemUI;

public sealed class GameLoadingProgressEvent : GlobalEvent
{
    /// <summary>The loading progress, from 0 to 1.</summary>
    public static float progress;

    [ResetsStatics]
    private static void ResetStatics() => progress = 0;
}
