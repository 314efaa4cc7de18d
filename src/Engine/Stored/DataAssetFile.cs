using System.Text.Json;

namespace Quarn.Engine;

/// <summary>A configuration asset as text: its class and its stored fields.</summary>
internal sealed class DataAssetFile : StoredReading
{
    private readonly JsonElement content;

    private DataAssetFile(string fileName, JsonElement content, AssetFinder assets) : base(fileName, assets) => this.content = content;

    public static string Write(DataAsset asset) => Json.Write(indented: true, writer =>
    {
        writer.WriteStartObject();
        writer.WriteString("type", asset.GetType().FullName);
        writer.WritePropertyName("fields");
        StoredValue.WriteFields(StoredType.Of(asset.GetType()).Fields, asset, writer, new OutsideNames());
        writer.WriteEndObject();
    });

    /// <summary>
    /// Parses the text. Touches no engine object, so it may run in the background. Throws an <see cref="InvalidDataException"/> for a text that is no
    /// such file.
    /// </summary>
    public static DataAssetFile Parse(string text, string fileName, AssetFinder assets) =>
        new(fileName, Json.Parse(text, fileName), assets);

    /// <summary>Creates the asset with its fields still empty, so that files may refer to each other in a cycle. Null for an unknown class.</summary>
    public DataAsset? Build()
    {
        string name = Json.Text(content, "type");
        if (TypeRegistry.Find(name) is { IsAbstract: false } type && typeof(DataAsset).IsAssignableFrom(type))
            return (DataAsset)Activator.CreateInstance(type, nonPublic: true)!;
        Report($"there is no configuration asset \"{name}\"");
        return null;
    }

    public void Fill(DataAsset asset)
    {
        if (Json.Member(content, "fields") is { ValueKind: JsonValueKind.Object } fields)
            ReadFields(asset, StoredType.Of(asset.GetType()).Fields, fields);
    }

    private sealed class OutsideNames : IReferenceNames
    {
        public string NameOf(EngineObject target) => ((target as Component)?.SceneObject ?? target).NameInFiles;
    }
}
