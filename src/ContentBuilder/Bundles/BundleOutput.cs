namespace Quarn.ContentBuilder.Bundles;

/// <summary>A finished bundle for the game's package.</summary>
/// <param name="Table">The table whose rows name it.</param>
/// <param name="Source">What the rows' "bundle" cells say.</param>
/// <param name="FileName">What the shipped rows say.</param>
internal sealed record BundleOutput(string Table, string Source, string FileName, byte[] Content)
{
    public BundleOutput(string table, string source, byte[] content) : this(table, source, source + AssetBundle.Extension, content) { }

    /// <summary>Below the package.</summary>
    public string Path => $"content/{Table}/bundle/{FileName}";
}
