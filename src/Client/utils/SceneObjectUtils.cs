/// <summary>Small operations on scene objects.</summary>
public static class SceneObjectUtils
{
    /// <summary>Gives everything below the object, itself and what is inactive included, the shaders of the running build.</summary>
    public static void ReassignShaders(SceneObject sceneObject)
    {
        var renderers = new List<Renderer>();
        sceneObject.GetComponentsInChildren(renderers, true);
        foreach (var renderer in renderers)
            foreach (var material in renderer.SharedMaterials)
                ReassignShader(material);
    }

    /// <summary>A material from a bundle may carry a shader of its own; the build's shader of the same name takes its place.</summary>
    public static void ReassignShader(Material? material)
    {
        if (material.Exists() && Shader.Find(material.Shader.Name) is { } shader)
            material.Shader = shader;
    }
}
