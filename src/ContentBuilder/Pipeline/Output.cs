using Quarn.ContentBuilder.Packages;
using Quarn.ContentBuilder.ReadBack;
using Quarn.ContentBuilder.Tables;
using Quarn.ContentBuilder.Texts;

namespace Quarn.ContentBuilder.Pipeline;

/// <summary>A file that the build has to produce.</summary>
/// <param name="Path">Relative to the output folder, without the stamp.</param>
/// <param name="Source">The source file that problems are reported against when it cannot be made.</param>
internal sealed record Output(string Path, string Source, Func<Sources, byte[]?> Make, Action<Inspection> Inspect, bool NeedsEngine = false)
{
    public static readonly Output BuiltIn = new(BuiltInResources.FileName, "resources", BuiltInResources.Make, BuiltInRules.Check, NeedsEngine: true);

    /// <summary>
    /// Returns the end of the file's name for this content. Players keep each file under its name, so another content needs another name.
    /// Null for names that are fixed.
    /// </summary>
    public Func<byte[], string>? Stamp { get; init; }

    /// <summary>The tables and the texts. Their names hold the version of the release.</summary>
    public static IEnumerable<Output> Deploy(Sources sources)
    {
        string version = sources.Release.Deploy;
        yield return new Output(VersionUtil.GetSettingsUrl(version, ""), "tables", ShippedTables.Write, DeployRules.CheckTables);
        foreach (string language in sources.Texts.Languages)
            yield return new Output(VersionUtil.GetSettingsUrl(version, language, ""), SourceTexts.File, own => own.Texts.Write(language), DeployRules.CheckLanguage);
    }

    public static IEnumerable<Output> Bundles(Sources sources) => Catalog.Bundles.SelectMany(kind => kind.Names(sources).Select(name => kind.OutputOf(sources, name)));
}
