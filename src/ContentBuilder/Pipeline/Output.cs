using Quarn.ContentBuilder.Packages;
using Quarn.ContentBuilder.ReadBack;
using Quarn.ContentBuilder.Tables;
using Quarn.ContentBuilder.Texts;

namespace Quarn.ContentBuilder.Pipeline;

/// <summary>A file that the build has to produce.</summary>
/// <param name="Path">Relative to the output folder.</param>
/// <param name="Source">The source file that problems are reported against when it cannot be made.</param>
internal sealed record Output(string Path, string Source, Func<Sources, byte[]?> Make, Action<Inspection> Inspect, bool NeedsEngine = false)
{
    public static readonly Output BuiltIn = new(BuiltInResources.FileName, "resources", BuiltInResources.Make, BuiltInRules.Check, NeedsEngine: true);

    /// <summary>The outputs that the client loads through its files manager.</summary>
    public static IEnumerable<Output> Packaged(Sources sources)
    {
        string version = sources.Release.Deploy;
        yield return new Output(VersionUtil.GetSettingsUrl(version, ""), "tables", ShippedTables.Write, DeployRules.CheckTables);
        foreach (string language in sources.Texts.Languages)
            yield return new Output(VersionUtil.GetSettingsUrl(version, language, ""), SourceTexts.File, own => own.Texts.Write(language), DeployRules.CheckLanguage);
        foreach (var kind in Catalog.Bundles)
        {
            foreach (string name in kind.Names(sources))
                yield return new Output(kind.PathOf(sources, name), kind.SourceOf(name), own => kind.Make(own, name), kind.Inspect, kind.NeedsEngine);
        }
    }
}
