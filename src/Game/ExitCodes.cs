namespace Quarn.Game;

/// <summary>The launcher's own exit codes. 3 (no graphics) and 4 (not saved) come from the engine.</summary>
internal static class ExitCodes
{
    public const int Success = 0;
    public const int Errors = 1;
    public const int BadArguments = 2;
    public const int MissingLibrary = 5;
    public const int MissingContent = 6;
    public const int AlreadyRunning = 7;
}
