/// <summary>Raised when a tutorial step begins, with its message.</summary>
public sealed class TutorialStepActivatedGlobalEvent : GlobalEvent
{
    public static TutorialStepActivatedGlobalEventArgs Args = new();

    [ResetsStatics]
    private static void ResetStatics() => Args = new();

    public sealed record TutorialStepActivatedGlobalEventArgs
    {
        public bool NeedMessage { get; init; }

        /// <summary>In the player's language.</summary>
        public string TutorialMessage { get; init; } = "";
    }
}
