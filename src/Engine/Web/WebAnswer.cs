using System.Collections.Frozen;

namespace Quarn.Engine;

/// <summary>The response to a web request, or its error.</summary>
internal sealed record WebAnswer(int Status, byte[] Body, IReadOnlyDictionary<string, string> Headers, string Error)
{
    public static readonly WebAnswer None = Failed("");

    public static WebAnswer Failed(string error, int status = 0) => new(status, [], FrozenDictionary<string, string>.Empty, error);
}
