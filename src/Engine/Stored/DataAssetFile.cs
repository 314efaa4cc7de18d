using System.Globalization;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Quarn.Engine;

/// <summary>A configuration asset as text: its class and its stored fields.</summary>
internal sealed class DataAssetFile : StoredReading
{
    private readonly JObject content;

    private DataAssetFile(string fileName, JObject content, AssetFinder assets) : base(fileName, assets) => this.content = content;

    public static string Write(DataAsset asset)
    {
        using var text = new StringWriter(CultureInfo.InvariantCulture) { NewLine = "\n" };
        using (var writer = new JsonTextWriter(text) { Formatting = Formatting.Indented })
        {
            writer.WriteStartObject();
            writer.WritePropertyName("type");
            writer.WriteValue(asset.GetType().FullName);
            writer.WritePropertyName("fields");
            StoredValue.WriteFields(StoredType.Of(asset.GetType()).Fields, asset, writer, new OutsideNames());
            writer.WriteEndObject();
        }

        return text.ToString();
    }

    /// <summary>Touches no engine object, so it may run in the background. Throws an <see cref="InvalidDataException"/> for a text that is no such file.</summary>
    public static DataAssetFile Parse(string text, string fileName, AssetFinder assets)
    {
        try
        {
            using var reader = new JsonTextReader(new StringReader(text)) { DateParseHandling = DateParseHandling.None };
            return new DataAssetFile(fileName, JObject.Load(reader), assets);
        }
        catch (JsonException exception)
        {
            throw new InvalidDataException($"{fileName}: {exception.Message}", exception);
        }
    }

    /// <summary>Makes the asset; its fields are still empty, so that files may refer to each other in a circle. None for an unknown class.</summary>
    public DataAsset? Build()
    {
        string name = content["type"] is JValue { Value: string text } ? text : "";
        if (TypeRegistry.Find(name) is { IsAbstract: false } type && typeof(DataAsset).IsAssignableFrom(type))
            return (DataAsset)Activator.CreateInstance(type, nonPublic: true)!;
        Report($"there is no configuration asset \"{name}\"");
        return null;
    }

    public void Fill(DataAsset asset)
    {
        if (content["fields"] is JObject fields)
            ReadFields(asset, StoredType.Of(asset.GetType()).Fields, fields);
    }

    private sealed class OutsideNames : IReferenceNames
    {
        public string NameOf(EngineObject target) => ((target as Component)?.SceneObject ?? target).NameInFiles;
    }
}
