using System.Globalization;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Quarn.Engine;

/// <summary>
/// A scene or template as text: a list of objects, parents before children, each with its components and their stored fields.
/// "#3" refers to the object at place 3 of the list, "#3.1" to its first component after the transform, any other name to an asset.
/// </summary>
internal sealed class ObjectFile : StoredReading
{
    private readonly JObject[] entries;
    private readonly List<(SceneObject Object, List<Component?> Components)> built = [];

    private ObjectFile(string fileName, JObject[] entries, AssetFinder assets) : base(fileName, assets) => this.entries = entries;

    /// <summary>Writes the objects with all below them.</summary>
    public static string Write(IReadOnlyList<SceneObject> roots) => new ObjectFileWriter(roots).Write();

    /// <summary>Reads and builds in one call. The roots are templates until somebody places them.</summary>
    public static List<SceneObject> Read(string text, string fileName, AssetFinder assets)
    {
        ObjectFile file = Parse(text, fileName, assets);
        List<SceneObject> roots = file.Build();
        file.Fill();
        return roots;
    }

    /// <summary>Touches no engine object, so it may run in the background. Throws an <see cref="InvalidDataException"/> for a text that is no such file.</summary>
    public static ObjectFile Parse(string text, string fileName, AssetFinder assets)
    {
        try
        {
            using var reader = new JsonTextReader(new StringReader(text)) { DateParseHandling = DateParseHandling.None };
            if (JObject.Load(reader)["objects"] is not JArray list)
                throw new InvalidDataException($"{fileName}: the list \"objects\" is missing.");
            JObject[] entries = list.Select(entry => entry as JObject ?? throw new InvalidDataException($"{fileName}: one of the objects is none.")).ToArray();
            for (int i = 0; i < entries.Length; i++)
            {
                if (ParentOf(entries[i]) >= i)
                    throw new InvalidDataException($"{fileName}: object {i} comes before its parent.");
            }

            return new ObjectFile(fileName, entries, assets);
        }
        catch (JsonException exception)
        {
            throw new InvalidDataException($"{fileName}: {exception.Message}", exception);
        }
    }

    /// <summary>The component classes of the first object, without reading the rest.</summary>
    public static List<string> RootComponents(string text)
    {
        // Objects, an object, its components, a component, its class.
        const int componentsDepth = 3, classDepth = 5;
        var names = new List<string>();
        using var reader = new JsonTextReader(new StringReader(text)) { DateParseHandling = DateParseHandling.None };
        while (reader.Read() && (reader.TokenType != JsonToken.EndArray || reader.Depth != componentsDepth))
        {
            if (reader.TokenType == JsonToken.PropertyName && reader.Depth == classDepth && reader.Value is "type" && reader.ReadAsString() is { } name)
                names.Add(name);
        }

        return names;
    }

    /// <summary>Makes the objects and components, their fields still empty, so that files may refer to each other in a circle.</summary>
    public List<SceneObject> Build()
    {
        var roots = new List<SceneObject>();
        foreach (JObject entry in entries)
        {
            Place = Text(entry, "name");
            var components = new List<Component?>();
            foreach (JToken component in entry["components"] as JArray ?? [])
                components.Add(Make(component));
            if (components.FirstOrDefault() is not Transform)
                components.Insert(0, new Transform());

            SceneObject created = SceneObject.CreateTemplate(Place, (Transform)components[0]!);
            int parent = ParentOf(entry);
            if (parent >= 0)
                created.Transform.JoinParent(built[parent].Object.Transform);
            else
                roots.Add(created);
            created.SetSwitches(entry["active"] is not JValue { Value: false }, Math.Clamp(Number(entry, "layer") ?? 0, 0, 31), Text(entry, "tag"));
            foreach (Component? component in components.Skip(1))
            {
                if (component is Transform)
                    Report($"{component.GetType().Name} is a second transform");
                else if (component != null)
                    created.Adopt(component);
            }

            built.Add((created, components));
        }

        return roots;
    }

    /// <summary>Reads all fields, then calls OnValidate.</summary>
    public void Fill()
    {
        for (int i = 0; i < entries.Length; i++)
        {
            (SceneObject owner, List<Component?> components) = built[i];
            Place = owner.Path;
            JArray contents = entries[i]["components"] as JArray ?? [];

            // A transform that the file leaves out has a place in the list of components only.
            int left = components.Count - contents.Count;
            for (int j = left; j < components.Count; j++)
            {
                if (components[j] is { } component && contents[j - left]["fields"] is JObject fields)
                    ReadFields(component, StoredType.Of(component.GetType()).Fields, fields);
            }
        }

        foreach ((SceneObject _, List<Component?> components) in built)
        {
            foreach (Component? component in components)
                component?.FieldsRead();
        }

        foreach ((SceneObject _, List<Component?> components) in built)
        {
            foreach (Component? component in components)
            {
                if (component.Exists())
                    Callbacks.Call(component, ComponentCallbacks.OnValidate, static read => read.OnValidate());
            }
        }
    }

    public override EngineObject? Find(string name, Type type)
    {
        if (!name.StartsWith('#'))
            return base.Find(name, type);
        string[] numbers = name[1..].Split('.');
        if (!int.TryParse(numbers[0], NumberStyles.None, CultureInfo.InvariantCulture, out int place) || place >= built.Count)
            throw new FormatException($"there is no object {name}");
        EngineObject? found = built[place].Object;
        if (numbers.Length > 1)
            found = int.TryParse(numbers[1], NumberStyles.None, CultureInfo.InvariantCulture, out int number) ? built[place].Components.ElementAtOrDefault(number) : null;
        return type.IsInstanceOfType(found) ? found : throw new FormatException($"{name} is no {type.Name}");
    }

    private static int ParentOf(JObject entry) => Number(entry, "parent") ?? -1;

    private static int? Number(JObject entry, string name) => entry[name] is JValue { Value: >= 0L and <= int.MaxValue and long number } ? (int)number : null;

    private static string Text(JObject entry, string name) => entry[name] is JValue { Value: string text } ? text : "";

    private Component? Make(JToken entry)
    {
        string name = entry is JObject content ? Text(content, "type") : "";
        if (TypeRegistry.Find(name) is { IsAbstract: false } type && typeof(Component).IsAssignableFrom(type))
            return SceneObject.CreateComponent(type);
        Report($"there is no component \"{name}\"");
        return null;
    }
}
