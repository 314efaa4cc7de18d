using System.Globalization;
using Newtonsoft.Json;

namespace Quarn.Engine;

/// <summary>Writes what <see cref="ObjectFile"/> reads.</summary>
internal sealed class ObjectFileWriter : IReferenceNames
{
    private readonly List<SceneObject> objects = [];
    private readonly Dictionary<EngineObject, string> names = [];

    public ObjectFileWriter(IReadOnlyList<SceneObject> roots)
    {
        foreach (SceneObject root in roots)
            Collect(root);
    }

    public string Write()
    {
        using var text = new StringWriter(CultureInfo.InvariantCulture) { NewLine = "\n" };
        using (var writer = new JsonTextWriter(text))
        {
            writer.WriteStartObject();
            writer.WritePropertyName("objects");
            writer.WriteStartArray();
            foreach (SceneObject target in objects)
            {
                writer.WriteWhitespace("\n");
                Write(target, writer);
            }

            writer.WriteEndArray();
            writer.WriteEndObject();
        }

        return text.ToString();
    }

    public string NameOf(EngineObject target) =>
        names.TryGetValue(target, out string? known) ? known : ((target as Component)?.SceneObject ?? target).NameInFiles;

    private void Collect(SceneObject target)
    {
        string number = $"#{objects.Count}";
        objects.Add(target);
        names.Add(target, number);
        for (int i = 0; i < target.Components.Count; i++)
            names.Add(target.Components[i], $"{number}.{i}");
        foreach (Transform child in target.Transform.Children)
            Collect(child.Owner);
    }

    private void Write(SceneObject target, JsonTextWriter writer)
    {
        writer.WriteStartObject();
        writer.WritePropertyName("name");
        writer.WriteValue(target.Name);
        if (target.Transform.Parent is { } parent && names.TryGetValue(parent.SceneObject, out string? number))
        {
            writer.WritePropertyName("parent");
            writer.WriteValue(int.Parse(number.AsSpan(1), CultureInfo.InvariantCulture));
        }

        writer.WritePropertyName("active");
        writer.WriteValue(target.ActiveSelf);
        writer.WritePropertyName("layer");
        writer.WriteValue(target.Layer);
        writer.WritePropertyName("tag");
        writer.WriteValue(target.Tag);
        writer.WritePropertyName("components");
        writer.WriteStartArray();
        foreach (Component component in target.Components)
        {
            writer.WriteStartObject();
            writer.WritePropertyName("type");
            writer.WriteValue(component.GetType().FullName);
            writer.WritePropertyName("fields");
            StoredValue.WriteFields(StoredType.Of(component.GetType()).Fields, component, writer, this);
            writer.WriteEndObject();
        }

        writer.WriteEndArray();
        writer.WriteEndObject();
    }
}
