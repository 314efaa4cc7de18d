using System.Numerics;

namespace Quarn.Engine;

/// <summary>A built-in shader and its properties. There are no others: files refer to shaders by name, and never bring code.</summary>
public sealed class Shader : EngineObject
{
    private readonly ShaderProperty[] properties;

    internal Shader(string name, DrawPass pass, string source, ShaderFeatures features, params ShaderProperty[] properties)
    {
        Name = name;
        Pass = pass;
        Source = source;
        Features = features;
        this.properties = properties;
    }

    public bool IsSupported => true;

    public int PropertyCount => properties.Length;

    internal DrawPass Pass { get; }

    /// <summary>The name of its source file inside the engine.</summary>
    internal string Source { get; }

    internal ShaderFeatures Features { get; }

    internal ReadOnlySpan<ShaderProperty> Properties => properties;

    /// <summary>Finds a built-in shader; null for an unknown name.</summary>
    public static Shader? Find(string name) => BuiltInShaders.Find(name);

    public string PropertyName(int i) => properties[i].Name;

    /// <summary>0 colour, 1 number, 2 number within a range, 3 texture, 4 vector.</summary>
    public int PropertyKind(int i) => (int)properties[i].Kind;

    public float DefaultFloat(int i) => properties[i].Default.X;

    public Vector4 DefaultVector(int i) => properties[i].Default;

    internal int IndexOf(string property)
    {
        for (int i = 0; i < properties.Length; i++)
        {
            if (properties[i].Name == property)
                return i;
        }

        return -1;
    }
}

/// <summary>The type of a shader property. The numbers are stored in content.</summary>
internal enum ShaderPropertyKind { Color, Float, Range, Texture, Vector }

internal readonly record struct ShaderProperty(string Name, ShaderPropertyKind Kind, Vector4 Default);

/// <summary>The render passes, in their order.</summary>
internal enum DrawPass { Solid, Floor, Sky, Blended }
