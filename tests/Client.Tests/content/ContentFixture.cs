using ContentSettingsModule;
using ObrelEngine.Utils;
using Pordex.Deploy;
using Quarn.ContentBuilder.Packages;

namespace Quarn.Client.Tests.Content;

/// <summary>Game data as the game has it: written to a tables file, read and bound. Rows are small dictionaries by wire key.</summary>
internal sealed class ContentFixture : IDisposable
{
    public readonly Context Context = new("content", null, new global::Content(), new CachedAssemblyScanner());

    public global::Content Content => Context.content!;

    public ContentFixture Load(Dictionary<string, List<Dictionary<string, object>>> tables)
    {
        Read(TablesFile.Write(ContentPackage.Schema, tables));
        ContentBinding.Bind(Content, Context.assemblyScanner);
        return this;
    }

    public void Read(byte[] file) => new DeployManager(Context).Deserialize(new MemoryStream(file));

    public void Dispose()
    {
        Context.Dispose();
        ContentMap.findEntryMap = null;
        ContentMap.findEntriesListMap = null;
        ContentMap.localeMap = null;
        SettingsItem.keysMap = null;
    }
}
