/*
 * Writes a material as indented JSON and loads it again in three steps. Prepare parses the text
 * into a plain Content record, Finish creates the material with its shader, queue and values, and
 * Link adds the textures with their scale and offset. Link needs the results of both earlier
 * steps, so it comes last. An unknown shader or texture is reported on the console and loading
 * goes on, whereas a list of numbers with the wrong length throws.
 */
using System.Numerics;
using System.Text;
using System.Text.Json;

namespace Quarn.Engine;

/// <summary>A material as a file: the name of its shader and the values that were set. Textures are referenced by name, not embedded.</summary>
public static class MaterialFile
{
    public const string Extension = ".material";

    public static byte[] Write(Material material) => Encoding.UTF8.GetBytes(Json.Write(indented: true, writer =>
    {
        writer.WriteStartObject();
        writer.WriteString("shader", material.Shader.Name);
        // Zero is left out, since Prepare takes a missing queue as 0.
        if (material.RenderQueue != 0)
            writer.WriteNumber("queue", material.RenderQueue);
        writer.WriteStartObject("values");
        // Sorting by ordinal name makes the text independent of the dictionary's order and of the
        // culture.
        foreach (var (property, value) in material.Values.OrderBy(entry => entry.Key, StringComparer.Ordinal))
            WriteNumbers(writer, property, [value.X, value.Y, value.Z, value.W]);
        writer.WriteEndObject();
        writer.WriteStartObject("textures");
        foreach (var (property, slot) in material.Textures.OrderBy(entry => entry.Key, StringComparer.Ordinal))
        {
            writer.WriteStartObject(property);
            // A slot without a living texture still keeps its scale and offset; Link assigns no
            // texture when the file name is empty.
            if (slot.Texture.Exists())
                writer.WriteString("file", slot.Texture.NameInFiles);
            WriteNumbers(writer, "scale", [slot.Scale.X, slot.Scale.Y]);
            WriteNumbers(writer, "offset", [slot.Offset.X, slot.Offset.Y]);
            writer.WriteEndObject();
        }

        writer.WriteEndObject();
        writer.WriteEndObject();
    }));

    private static void WriteNumbers(Utf8JsonWriter writer, string name, ReadOnlySpan<float> numbers)
    {
        writer.WriteStartArray(name);
        // JSON has no form for NaN or infinity, so the writer throws on such a number.
        foreach (float number in numbers)
            writer.WriteNumberValue(number);
        writer.WriteEndArray();
    }

    internal sealed class Loader : ILinkedAssetLoader
    {
        public Type AssetType => typeof(Material);

        public object Prepare(Stream file, string name)
        {
            using var reader = new StreamReader(file);
            var content = Json.Parse(reader.ReadToEnd(), name);
            var values = new Dictionary<string, Vector4>();
            // Numbers either returns exactly four values or throws, so the default is never
            // stored. If a name occurs twice, the last one wins.
            foreach (var entry in Members(content, "values"))
                values[entry.Name] = Numbers(entry.Value, 4) is [var x, var y, var z, var w] ? new Vector4(x, y, z, w) : default;
            var textures = new Dictionary<string, (string, Vector2, Vector2)>();
            foreach (var entry in Members(content, "textures"))
            {
                // Both lists are required for each texture: [1, 1] passes, while [1] or a missing
                // list makes Numbers throw.
                float[] scale = Numbers(Json.Member(entry.Value, "scale"), 2), offset = Numbers(Json.Member(entry.Value, "offset"), 2);
                textures[entry.Name] = (Json.Text(entry.Value, "file"), new Vector2(scale[0], scale[1]), new Vector2(offset[0], offset[1]));
            }

            // A queue that is missing, no number, or no 32-bit integer, such as 2.5, becomes 0
            // without an error.
            int queue = Json.Member(content, "queue") is { ValueKind: JsonValueKind.Number } number && number.TryGetInt32(out int place) ? place : 0;
            return new Content(name, Json.Text(content, "shader"), queue, values, textures);
        }

        public EngineObject Finish(object prepared)
        {
            var content = (Content)prepared;
            var shader = Shader.Find(content.Shader);
            // The material is created all the same with the fallback shader, so whatever refers to
            // it still gets an object.
            if (shader == null)
                EngineConsole.Error($"{content.FileName}: there is no shader \"{content.Shader}\"; it is drawn with \"{BuiltInShaders.FallbackName}\".");
            var material = new Material(shader ?? BuiltInShaders.Fallback) { RenderQueue = content.Queue, Name = Path.GetFileNameWithoutExtension(content.FileName) };
            foreach (var (property, value) in content.Values)
                material.SetVector(property, value);
            return material;
        }

        public void Link(object prepared, EngineObject asset, AssetFinder assets)
        {
            var content = (Content)prepared;
            var material = (Material)asset;
            foreach (var (property, (file, scale, offset)) in content.Textures)
            {
                if (file.Length > 0 && assets(file, typeof(Texture)) is Texture texture)
                    material.SetTexture(property, texture);
                else if (file.Length > 0)
                    EngineConsole.Error($"{content.FileName}: there is no texture \"{file}\" for {property}.");
                // Scale and offset are applied even if the texture was not found.
                material.SetTextureScale(property, scale);
                material.SetTextureOffset(property, offset);
            }
        }

        /// <summary>
        /// A section that is missing or is no object counts as empty, so a material may do without
        /// values or textures.
        /// </summary>
        private static IEnumerable<JsonProperty> Members(JsonElement owner, string name) =>
            Json.Member(owner, name) is { ValueKind: JsonValueKind.Object } members ? members.EnumerateObject() : [];

        private static float[] Numbers(JsonElement list, int count)
        {
            // Anything but an array yields an empty list, which then fails the count below.
            float[] numbers = list.ValueKind == JsonValueKind.Array ? [.. list.EnumerateArray().Select(number => number.GetSingle())] : [];
            return numbers.Length == count ? numbers : throw new InvalidDataException($"{list} is no list of {count} numbers.");
        }

        private sealed record Content(
            string FileName, string Shader, int Queue, Dictionary<string, Vector4> Values, Dictionary<string, (string File, Vector2 Scale, Vector2 Offset)> Textures);
    }
}
