using System.Globalization;
using System.Text;
using Quarn.ContentBuilder.ReadBack;

namespace Quarn.ContentBuilder.Pipeline;

/// <summary>How the bundles of one table are made.</summary>
/// <param name="Source">The file below the content folder that a "bundle" cell names; {0} stands for the cell.</param>
/// <param name="Make">Takes the cell's text and returns the bundle, or null after reporting a problem.</param>
internal sealed record BundleKind(string Table, string Source, Func<Sources, string, byte[]?> Make)
{
    public const string Column = "bundle";

    /// <summary>Validates the finished bundle, with a host running.</summary>
    public Action<Inspection> Inspect { get; init; } = BundleRules.CheckAny;

    /// <summary>True if it creates engine objects, and so must run on the main thread. Other kinds are built in parallel.</summary>
    public bool NeedsEngine { get; init; } = true;

    /// <summary>True if the file's name ends in the date of the release, where the client reads it. Others end in digits of their content.</summary>
    public bool IsDated { get; init; }

    public static BundleKind? Of(string table) => Array.Find(Catalog.Bundles, kind => kind.Table == table);

    public string SourceOf(string name) => string.Format(CultureInfo.InvariantCulture, Source, name);

    /// <summary>The finished bundle's path, relative to the package; empty if it could not be made.</summary>
    public string FileOf(Sources sources, string name) => sources.Find(PathOf(name)) is { } file ? Encoding.UTF8.GetString(file) : "";

    /// <summary>The same without the stamp that the name ends in.</summary>
    public string PathOf(string name) => $"content/{Table}/{Column}/{name}{AssetBundle.Extension}";

    public Output OutputOf(Sources sources, string name) => new(PathOf(name), SourceOf(name), own => Make(own, name), Inspect, NeedsEngine)
    {
        Stamp = IsDated ? _ => sources.Release.Date.ToString("_yyyyMMdd_HHmmss", CultureInfo.InvariantCulture) : SourceFiles.StampOf,
    };

    /// <summary>The bundle names in row order. Names without a source file are skipped: the tables' check reports them.</summary>
    public IEnumerable<string> Names(Sources sources) =>
        sources.Tables.Rows(Table).Select(row => row[Column]).Distinct().Where(name => name.Length > 0 && sources.Exists(SourceOf(name)));
}
