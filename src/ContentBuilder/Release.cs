using System.Text.RegularExpressions;

namespace Quarn.ContentBuilder;

/// <summary>The versions of the packages, and the only date that goes into them.</summary>
/// <param name="Deploy">The deploy's version, in three parts.</param>
/// <param name="Client">The client's version, in four parts.</param>
/// <param name="Date">In UTC.</param>
internal sealed record Release(string Deploy, string Client, DateTime Date)
{
    private const string File = "release.json";

    /// <summary>A fallback that lets the other checks go on while the file is invalid.</summary>
    private static readonly Release StandIn = new("1.0.0", "1.0.0.0", DateTime.UnixEpoch);

    public static Release Read(Sources sources)
    {
        if (sources.Read<Release>(File) is not { } release)
            return StandIn;
        bool isSound = HasParts(sources, "deploy", release.Deploy, StandIn.Deploy) & HasParts(sources, "client", release.Client, StandIn.Client);

        // A date with an offset is read as the machine's own time.
        var date = release.Date.Kind == DateTimeKind.Local ? release.Date.ToUniversalTime() : DateTime.SpecifyKind(release.Date, DateTimeKind.Utc);
        return isSound ? release with { Date = date } : StandIn;
    }

    private static bool HasParts(Sources sources, string member, string version, string example)
    {
        int parts = example.Split('.').Length;

        // The game packs a version into one int, which a year would overflow.
        if (Regex.IsMatch(version, $@"^[0-9]{{1,2}}(\.[0-9]{{1,4}}){{{parts - 1}}}\z"))
            return true;
        sources.Problems.Add(File, sources.LineOf(File, member), $"{member} is \"{version}\", needs {parts} numbers, the first below 100. Write it like \"{example}\".");
        return false;
    }
}
