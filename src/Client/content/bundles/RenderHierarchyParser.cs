/*
 * Turns the texts of a bundle's material records into shaders and into values on a live material.
 * ReadMaterial asks the caller's parser first, if there is one, and turns to the default parser
 * whenever that returns false. GetShader has to come before ReadProperty, which writes to the
 * material that was given this shader. The default parser keeps no state, so a single instance
 * serves every bundle.
 */
using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Numerics;

namespace ObrelBundles;

/// <summary>A hook for resolving shaders and property values. Returning false falls back to <see cref="RenderHierarchyParser"/>.</summary>
public interface IRenderHierarchyParser
{
    bool GetShader(string shaderName, [NotNullWhen(true)] out Shader? shader);

    /// <param name="material">Has its material already.</param>
    bool ReadProperty(Shader shader, IReadOnlyList<Texture?> textures, RenderHierarchyMaterial material, ShaderProperty property);
}

/// <summary>Finds shaders by name and reads values from their texts. An empty or unreadable value is the shader's default.</summary>
public sealed class RenderHierarchyParser : IRenderHierarchyParser
{
    public bool GetShader(string shaderName, [NotNullWhen(true)] out Shader? shader)
    {
        shader = Shader.Find(
            BundlesDeveloperSettings.simpleShader ? "Mobile/Diffuse"
            : shaderName == "Particles/Additive" ? "Legacy Shaders/Particles/Additive"
            : shaderName);
        // A shader that is found but not supported gives false too, although the out value is set
        // then, so callers have to go by the result.
        return shader is { IsSupported: true };
    }

    public bool ReadProperty(Shader shader, IReadOnlyList<Texture?> textures, RenderHierarchyMaterial material, ShaderProperty property)
    {
        var target = material.material!;
        switch (property.type)
        {
            // The guards decide the path: a value that fails to parse, such as an empty one, falls
            // through to the shared case below, which writes the default.
            case ShaderPropertyType.COLOR when ColorUtils.TryHexToColor(property.value, out var color):
                target.SetColor(property.name, color);
                return true;
            case ShaderPropertyType.FLOAT or ShaderPropertyType.RANGE when Vector3Utils.TryFloatParse(property.value, out var number):
                target.SetFloat(property.name, number);
                return true;
            case ShaderPropertyType.VECTOR when Vector3Utils.TryParse(property.value, out Vector4 vector):
                target.SetVector(property.name, vector);
                return true;
            // ReadMaterial has set the index to the property's place in its list. If the shader
            // has 3 properties, index 3 is skipped and the material keeps what it has.
            case ShaderPropertyType.COLOR or ShaderPropertyType.FLOAT or ShaderPropertyType.RANGE or ShaderPropertyType.VECTOR:
                // A shader that stands in for a missing one may have fewer properties.
                if (property.index < shader.PropertyCount)
                    target.SetVector(property.name, shader.DefaultVector(property.index));
                return true;
            case ShaderPropertyType.TEX_ENV:
                ReadTexture(textures, material, property);
                return true;
            default:
                return false;
        }
    }

    private static void ReadTexture(IReadOnlyList<Texture?> textures, RenderHierarchyMaterial material, ShaderProperty property)
    {
        // An empty or unusable index leaves the texture alone: with 2 textures, "1" is taken, but
        // "2" and "-1" are not.
        if (!int.TryParse(property.value, NumberStyles.Integer, CultureInfo.InvariantCulture, out var index) || index < 0 || index >= textures.Count)
            return;

        var target = material.material!;
        target.SetTexture(property.name, textures[index]);
        // Settings belong to a texture index, not to a property, so two properties with the same
        // texture get the same scale and offset. If several entries have this index, the last one
        // wins.
        foreach (var settings in material.textureSettings)
        {
            if (settings.id != index)
                continue;
            target.SetTextureScale(property.name, settings.scale);
            target.SetTextureOffset(property.name, settings.offset);
        }
    }
}
