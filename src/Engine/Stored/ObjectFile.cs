using System.Globalization;
using System.Text.Json;

namespace Quarn.Engine;

/// <summary>
/// A scene or template as text: a list of objects, parents before children, each with its components and their stored fields.
/// "#3" refers to the object at place 3 of the list, "#3.1" to its first component after the transform, any other name to an asset.
/// </summary>
internal sealed class ObjectFile : StoredReading
{
    private readonly JsonElement[] entries;
    private readonly List<(SceneObject Object, List<Component?> Components)> built = [];

    private ObjectFile(string fileName, JsonElement[] entries, AssetFinder assets) : base(fileName, assets) => this.entries = entries;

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

    /// <summary>
    /// Parses the text. Touches no engine object, so it may run in the background. Throws an <see cref="InvalidDataException"/> for a text that is no
    /// such file.
    /// </summary>
    public static ObjectFile Parse(string text, string fileName, AssetFinder assets)
    {
        JsonElement content = Json.Parse(text, fileName);
        if (Json.Member(content, "objects").ValueKind != JsonValueKind.Array)
            throw new InvalidDataException($"{fileName}: the list \"objects\" is missing.");
        JsonElement[] entries = [.. Items(content, "objects")];
        for (int i = 0; i < entries.Length; i++)
        {
            if (entries[i].ValueKind != JsonValueKind.Object)
                throw new InvalidDataException($"{fileName}: object {i} is none.");
            if (ParentOf(entries[i]) >= i)
                throw new InvalidDataException($"{fileName}: object {i} comes before its parent.");
        }

        return new ObjectFile(fileName, entries, assets);
    }

    /// <summary>The component classes of the first object.</summary>
    public static List<string> RootComponents(string text) =>
        [.. Items(Items(Json.Parse(text, ""), "objects").FirstOrDefault(), "components").Select(component => Json.Text(component, "type"))];

    /// <summary>Creates the objects and components with their fields still empty, so that files may refer to each other in a cycle.</summary>
    public List<SceneObject> Build()
    {
        built.Clear();
        var roots = new List<SceneObject>();
        foreach (JsonElement entry in entries)
        {
            Place = Json.Text(entry, "name");
            var components = new List<Component?>();
            foreach (JsonElement component in Items(entry, "components"))
                components.Add(Make(component));
            if (components.FirstOrDefault() is not Transform)
                components.Insert(0, new Transform());

            SceneObject created = SceneObject.CreateTemplate(Place, (Transform)components[0]!);
            int parent = ParentOf(entry);
            if (parent >= 0)
                created.Transform.JoinParent(built[parent].Object.Transform);
            else
                roots.Add(created);
            created.SetSwitches(Json.Member(entry, "active").ValueKind != JsonValueKind.False, Math.Clamp(Number(entry, "layer") ?? 0, 0, 31), Json.Text(entry, "tag"));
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
            JsonElement contents = Json.Member(entries[i], "components");
            if (contents.ValueKind != JsonValueKind.Array)
                continue;

            // A transform that the file leaves out has a place in the list of components only.
            int place = components.Count - contents.GetArrayLength();
            foreach (JsonElement content in contents.EnumerateArray())
            {
                if (components[place++] is { } component && Json.Member(content, "fields") is { ValueKind: JsonValueKind.Object } fields)
                    ReadFields(component, StoredType.Of(component.GetType()).Fields, fields);
            }
        }

        foreach ((SceneObject _, List<Component?> components) in built)
        {
            foreach (Component? component in components)
            {
                if (component != null)
                    Callbacks.Guard(component, static read => read.FieldsRead());
            }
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

    private static int ParentOf(JsonElement entry) => Number(entry, "parent") ?? -1;

    private static int? Number(JsonElement entry, string name) =>
        Json.Member(entry, name) is { ValueKind: JsonValueKind.Number } value && value.TryGetInt32(out int number) ? number : null;

    private static JsonElement.ArrayEnumerator Items(JsonElement entry, string name) =>
        Json.Member(entry, name) is { ValueKind: JsonValueKind.Array } items ? items.EnumerateArray() : default;

    private Component? Make(JsonElement entry)
    {
        string name = Json.Text(entry, "type");
        if (TypeRegistry.Find(name) is { IsAbstract: false } type && typeof(Component).IsAssignableFrom(type))
            return SceneObject.CreateComponent(type);
        Report($"there is no component \"{name}\"");
        return null;
    }
}
