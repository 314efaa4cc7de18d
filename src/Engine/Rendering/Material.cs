using System.Numerics;

namespace Quarn.Engine;

[Placeholder("drawing")]
public sealed class Material : EngineObject
{
    public Material(Shader shader) => Shader = shader;

    public Material(Material source) => Shader = source.Shader;

    /// <summary>A new shader keeps the values.</summary>
    public Shader Shader { get; set; }

    /// <summary>0 is the shader's own place.</summary>
    public int RenderQueue { get; set; }

    public Texture? MainTexture { get; set; }

    public Color Color { get; set; } = Color.White;

    public Color GetColor(string property) => default;

    public void SetColor(string property, Color value) { }

    public float GetFloat(string property) => 0;

    public void SetFloat(string property, float value) { }

    public int GetInt(string property) => 0;

    public void SetInt(string property, int value) { }

    public Vector4 GetVector(string property) => default;

    public void SetVector(string property, Vector4 value) { }

    public Texture? GetTexture(string property) => null;

    public void SetTexture(string property, Texture? value) { }

    public Vector2 GetTextureScale(string property) => Vector2.One;

    public void SetTextureScale(string property, Vector2 value) { }

    public Vector2 GetTextureOffset(string property) => default;

    public void SetTextureOffset(string property, Vector2 value) { }

    /// <summary>Kept, without effect.</summary>
    public void SetTag(string tag, string value) { }
}
