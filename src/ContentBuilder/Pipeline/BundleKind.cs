using System.Globalization;
using Quarn.ContentBuilder.ReadBack;

namespace Quarn.ContentBuilder.Pipeline;

/// <summary>How the bundles of one table are made.</summary>
/// <param name="Source">The file below the content folder that a "bundle" cell names; {0} stands for the cell.</param>
/// <param name="Make">Gets the cell's text. Answers the bundle, or none after it has told why.</param>
internal sealed record BundleKind(string Table, string Source, Func<Sources, string, byte[]?> Make)
{
    public const string Column = "bundle";

    /// <summary>Looks into the finished bundle, with a host running.</summary>
    public Action<Inspection> Inspect { get; init; } = BundleRules.CheckAny;

    /// <summary>What makes engine objects stays on the main thread; the rest is spread over all cores.</summary>
    public bool NeedsEngine { get; init; } = true;

    /// <summary>The file's name ends in the date of the release, where the client reads it.</summary>
    public bool IsDated { get; init; }

    public static BundleKind? Of(string table) => Array.Find(Catalog.Bundles, kind => kind.Table == table);

    public string SourceOf(string name) => string.Format(CultureInfo.InvariantCulture, Source, name);

    /// <summary>What the shipped row says.</summary>
    public string FileNameOf(Sources sources, string name) =>
        name + (IsDated ? sources.Release.Date.ToString("_yyyyMMdd_HHmmss", CultureInfo.InvariantCulture) : "") + AssetBundle.Extension;

    /// <summary>Below the package.</summary>
    public string PathOf(Sources sources, string name) => $"content/{Table}/{Column}/{FileNameOf(sources, name)}";

    /// <summary>In the order of the rows; names without a source are left to the tables' check.</summary>
    public IEnumerable<string> Names(Sources sources) =>
        sources.Tables.Rows(Table).Select(row => row[Column]).Distinct().Where(name => name.Length > 0 && sources.Exists(SourceOf(name)));
}
