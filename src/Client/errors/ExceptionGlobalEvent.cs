/// <summary>An error report has been processed. Raised for listeners outside the error reports themselves.</summary>
public sealed class ExceptionGlobalEvent : GlobalEvent
{
    public static ExceptionArgs args;

    [ResetsStatics]
    private static void ResetStatics() => args = default;
}
