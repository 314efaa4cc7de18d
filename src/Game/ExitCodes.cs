namespace Quarn.Game;

/// <summary>The launcher's own exit codes. The engine's hosts add theirs from 3 on.</summary>
internal static class ExitCodes
{
    public const int Success = 0;
    public const int Errors = 1;
    public const int BadArguments = 2;
}
