using System.Globalization;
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

    /// <summary>True if the file's name ends in the date of the release, where the client reads it.</summary>
    public bool IsDated { get; init; }

    public static BundleKind? Of(string table) => Array.Find(Catalog.Bundles, kind => kind.Table == table);

    public string SourceOf(string name) => string.Format(CultureInfo.InvariantCulture, Source, name);

    /// <summary>The bundle's file name, as the "bundle" cell of the shipped row holds it.</summary>
    public string FileNameOf(Sources sources, string name) =>
        name + (IsDated ? sources.Release.Date.ToString("_yyyyMMdd_HHmmss", CultureInfo.InvariantCulture) : "") + AssetBundle.Extension;

    /// <summary>The bundle's path, relative to the package.</summary>
    public string PathOf(Sources sources, string name) => $"content/{Table}/{Column}/{FileNameOf(sources, name)}";

    /// <summary>The bundle names in row order. Names without a source file are skipped: the tables' check reports them.</summary>
    public IEnumerable<string> Names(Sources sources) =>
        sources.Tables.Rows(Table).Select(row => row[Column]).Distinct().Where(name => name.Length > 0 && sources.Exists(SourceOf(name)));
}
