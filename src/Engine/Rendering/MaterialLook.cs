using System.Numerics;

namespace Quarn.Engine;

/// <summary>
/// A material's state as its current shader needs it; the key for batching. Things with equal looks and one mesh share a draw call, each in its own
/// colour.
/// </summary>
internal sealed class MaterialLook : IEquatable<MaterialLook>
{
    private readonly int hash;

    public MaterialLook(Material material)
    {
        Shader = material.Shader;
        RenderQueue = material.RenderQueue;
        Texture = material.Slot(Material.TextureProperty);
        Color = material.GetVector(Material.ColorProperty);
        Values = new Vector4[Shader.PropertyCount];
        var code = new HashCode();
        code.Add(Shader);
        code.Add(RenderQueue);
        code.Add(Texture);
        for (int i = 0; i < Values.Length; i++)
        {
            if (Shader.Properties[i] is { Kind: not ShaderPropertyKind.Texture, Name: not Material.ColorProperty and var name })
                code.Add(Values[i] = material.GetVector(name));
        }

        hash = code.ToHashCode();
    }

    public Shader Shader { get; }

    public int RenderQueue { get; }

    public TextureSlot Texture { get; }

    /// <summary>The values in the order of the shader's properties; the main colour's slot stays empty.</summary>
    public Vector4[] Values { get; }

    /// <summary>The main colour. It is ignored in equality, since each instance has its own.</summary>
    public Vector4 Color { get; set; }

    public bool Equals(MaterialLook? other) => ReferenceEquals(this, other)
        || other != null && hash == other.hash && Shader == other.Shader && RenderQueue == other.RenderQueue && Texture == other.Texture
        && Values.AsSpan().SequenceEqual(other.Values);

    public override bool Equals(object? other) => Equals(other as MaterialLook);

    public override int GetHashCode() => hash;
}
