/*
 * Turns root objects and all below them into the JSON text of one file. The constructor walks the
 * trees first and names each object and component, so that a field may refer to an object that
 * comes later in the text. Write then goes through the same list and passes this writer on as
 * IReferenceNames, through which stored references come back to NameOf.
 */
using System.Globalization;
using System.Text.Json;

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

    public string Write() => Json.Write(indented: false, writer =>
    {
        writer.WriteStartObject();
        writer.WriteStartArray("objects");
        foreach (SceneObject target in objects)
            Write(target, writer);
        writer.WriteEndArray();
        writer.WriteEndObject();
    });

    /// <summary>
    /// A target outside the collected trees gets its asset name; for a component that is the name
    /// of its scene object, from which the reader fetches the component by type.
    /// </summary>
    public string NameOf(EngineObject target) =>
        names.TryGetValue(target, out string? known) ? known : ((target as Component)?.SceneObject ?? target).NameInFiles;

    /// <summary>
    /// Adds a parent before its children, as ObjectFile.Parse demands. Roots must not lie below one
    /// another, since adding the same object to the names twice throws.
    /// </summary>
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

    private void Write(SceneObject target, Utf8JsonWriter writer)
    {
        writer.WriteStartObject();
        writer.WriteString("name", target.Name);
        // A parent outside the file is left out, which makes the object a root when read. For a
        // parent named "#12" the number 12 is written.
        if (target.Transform.Parent is { } parent && names.TryGetValue(parent.SceneObject, out string? number))
            writer.WriteNumber("parent", int.Parse(number.AsSpan(1), CultureInfo.InvariantCulture));
        writer.WriteBoolean("active", target.ActiveSelf);
        writer.WriteNumber("layer", target.Layer);
        writer.WriteString("tag", target.Tag);
        writer.WriteStartArray("components");
        // Must keep the order in which Collect numbered the components, because the reader
        // resolves "#3.1" by place.
        foreach (Component component in target.Components)
        {
            writer.WriteStartObject();
            writer.WriteString("type", component.GetType().FullName);
            writer.WritePropertyName("fields");
            StoredValue.WriteFields(StoredType.Of(component.GetType()).Fields, component, writer, this);
            writer.WriteEndObject();
        }

        writer.WriteEndArray();
        writer.WriteEndObject();
    }
}
