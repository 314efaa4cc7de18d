using Newtonsoft.Json.Linq;

namespace Quarn.Engine;

/// <summary>One file that is being read. What does not fit becomes an error line with its place, and the rest is read.</summary>
internal abstract class StoredReading(string fileName, AssetFinder assets)
{
    /// <summary>The object whose fields are being read, for error lines.</summary>
    protected string Place { get; set; } = "";

    public void ReadFields(object target, StoredField[] fields, JObject content)
    {
        foreach ((string name, JToken? token) in content)
        {
            StoredField? field = Array.Find(fields, field => field.Name == name);
            if (field == null)
            {
                Report($"{target.GetType().Name} has no stored field \"{name}\"");
                continue;
            }

            try
            {
                field.Set(target, field.Value.Read(token!, this));
            }
            catch (FormatException exception)
            {
                Report($"{target.GetType().Name}.{name}: {exception.Message}");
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

    protected void Report(string problem) => EngineConsole.Error(Place.Length == 0 ? $"{fileName}: {problem}." : $"{fileName}, {Place}: {problem}.");
}
