namespace TemplatesManagement;

/// <summary>The component on the root of a resource that holds several templates.</summary>
public sealed class TemplatesHolder : Component
{
    [Stored] public SceneObject[] templates = [];
}

public static class TemplatesHolderUtils
{
    public static Dictionary<string, SceneObject> Read(TemplatesHolder holder)
    {
        var map = new Dictionary<string, SceneObject>();
        Read(holder, map);
        return map;
    }

    /// <summary>Adds the holder's templates to the map by name. Of two with the same name the first stays.</summary>
    public static void Read(TemplatesHolder holder, Dictionary<string, SceneObject> map)
    {
        foreach (var template in holder.templates)
            if (template.Exists())
                map.TryAdd(template.Name, template);
    }

    public static void Clear(TemplatesHolder holder, Dictionary<string, SceneObject>? map)
    {
        foreach (var template in holder.templates)
            if (template.Exists())
                map?.Remove(template.Name);
    }
}
