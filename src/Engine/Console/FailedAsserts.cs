using System.Diagnostics;

namespace Quarn.Engine;

/// <summary>Logs a failed <see cref="Debug.Assert(bool)"/>, which would otherwise end the process.</summary>
internal sealed class FailedAsserts : TraceListener
{
    public override void Fail(string? message, string? detail) =>
        EngineConsole.Assert(string.Join(" ", new[] { "Assertion failed.", message, detail }.Where(part => !string.IsNullOrEmpty(part))));

    public override void Write(string? message) => WriteLine(message);

    public override void WriteLine(string? message) => EngineConsole.Write(message ?? "");
}
