using System.Text.Json;

namespace Quarn.Engine;

/// <summary>The deserialisation of one file. A value that does not fit is logged as an error with its place, and the rest is read.</summary>
internal abstract class StoredReading(string fileName, AssetFinder assets)
{
    /// <summary>The object whose fields are being read, for error lines.</summary>
    protected string Place { get; set; } = "";

    public void ReadFields(object target, StoredField[] fields, JsonElement content)
    {
        int place = 0;
        foreach (JsonProperty entry in content.EnumerateObject())
        {
            place = PlaceOf(entry, fields, place);
            if (place < 0)
            {
                Report($"{target.GetType().Name} has no stored field \"{entry.Name}\"");
                continue;
            }

            StoredField field = fields[place++];
            try
            {
                field.Set(target, field.Value.Read(entry.Value, this));
            }
            catch (Exception exception) when (exception is FormatException or ArgumentNullException)
            {
                // The second is how a list of numbers refuses a null.
                Report($"{target.GetType().Name}.{entry.Name}: {exception.Message}");
            }
        }
    }

    /// <summary>Finds what a reference names: something in this file, or an asset.</summary>
    public virtual EngineObject? Find(string name, Type type)
    {
        bool isComponent = typeof(Component).IsAssignableFrom(type);
        EngineObject? found = assets(name, isComponent ? typeof(SceneObject) : type);
        if (isComponent)
            found = (found as SceneObject)?.GetComponent(type);
        if (found == null)
            Report($"there is no {type.Name} \"{name}\"");
        return type.IsInstanceOfType(found) ? found : null;
    }

    // Files mostly have the fields in their order, so the search begins where the last one ended.
    private static int PlaceOf(JsonProperty entry, StoredField[] fields, int start)
    {
        start = Math.Max(start, 0);
        for (int i = 0; i < fields.Length; i++)
        {
            int place = (start + i) % fields.Length;
            if (entry.NameEquals(fields[place].Name))
                return place;
        }

        return -1;
    }

    protected void Report(string problem) => EngineConsole.Error(Place.Length == 0 ? $"{fileName}: {problem}." : $"{fileName}, {Place}: {problem}.");
}
