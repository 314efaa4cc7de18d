using System.Numerics;

namespace Quarn.Engine;

/// <summary>
/// A shader with its values. Values are kept by name, also those that the present shader lacks: the next one may have them.
/// </summary>
public sealed class Material : EngineObject
{
    internal const string ColorProperty = "_Color";
    internal const string TextureProperty = "_MainTex";

    private readonly Dictionary<string, Vector4> values = [];
    private readonly Dictionary<string, TextureSlot> textures = [];
    private Shader shader;
    private int renderQueue;
    private MaterialLook? look;

    public Material(Shader shader)
    {
        this.shader = shader ?? throw new ArgumentNullException(nameof(shader), "A material needs a shader; Shader.Find gives none for an unknown name.");
        Name = shader.Name;
    }

    public Material(Material source)
    {
        shader = source.shader;
        renderQueue = source.renderQueue;
        values = new(source.values);
        textures = new(source.textures);
        Name = source.Name;
    }

    /// <summary>The shader. Changing it keeps the material's values.</summary>
    public Shader Shader
    {
        get => shader;
        set
        {
            if (shader == value)
                return;
            shader = value ?? throw new ArgumentNullException(nameof(value), $"Material '{Name}' needs a shader; Shader.Find gives none for an unknown name.");
            look = null;
        }
    }

    /// <summary>The drawing order inside a pass, lower first; 0 is the default.</summary>
    public int RenderQueue
    {
        get => renderQueue;
        set
        {
            if (renderQueue == value)
                return;
            renderQueue = value;
            look = null;
        }
    }

    public Texture? MainTexture { get => GetTexture(TextureProperty); set => SetTexture(TextureProperty, value); }

    public Color Color { get => GetColor(ColorProperty); set => SetColor(ColorProperty, value); }

    internal IReadOnlyDictionary<string, Vector4> Values => values;

    internal IReadOnlyDictionary<string, TextureSlot> Textures => textures;

    /// <summary>The renderer whose private copy this is; null for shared materials.</summary>
    internal Renderer? Owner { get; init; }

    /// <summary>Everything that the drawing needs, gathered once after each change.</summary>
    internal MaterialLook Look => look ??= new MaterialLook(this);

    public Color GetColor(string property)
    {
        var value = GetVector(property);
        return new Color(value.X, value.Y, value.Z, value.W);
    }

    public void SetColor(string property, Color value) => SetVector(property, new Vector4(value.R, value.G, value.B, value.A));

    public float GetFloat(string property) => GetVector(property).X;

    public void SetFloat(string property, float value) => SetVector(property, new Vector4(value, 0, 0, 0));

    public int GetInt(string property) => (int)MathF.Round(GetFloat(property));

    public void SetInt(string property, int value) => SetFloat(property, value);

    /// <summary>A property's value, or the shader's default if none was set.</summary>
    public Vector4 GetVector(string property)
    {
        if (values.TryGetValue(property, out var value))
            return value;
        int index = shader.IndexOf(property);
        return index < 0 ? default : shader.DefaultVector(index);
    }

    public void SetVector(string property, Vector4 value)
    {
        if (values.TryGetValue(property, out var old) && old == value)
            return;
        values[property] = value;

        // The colour belongs to each drawn thing, not to the look: fading something must not tear it out of its group.
        if (property != ColorProperty)
            look = null;
        else if (look != null)
            look.Color = value;
    }

    public Texture? GetTexture(string property) => Slot(property).Texture.OrNone();

    public void SetTexture(string property, Texture? value) => SetSlot(property, Slot(property) with { Texture = value });

    public Vector2 GetTextureScale(string property) => Slot(property).Scale;

    public void SetTextureScale(string property, Vector2 value) => SetSlot(property, Slot(property) with { Scale = value });

    public Vector2 GetTextureOffset(string property) => Slot(property).Offset;

    public void SetTextureOffset(string property, Vector2 value) => SetSlot(property, Slot(property) with { Offset = value });

    /// <summary>Does nothing: our shaders have no variants that a tag could choose.</summary>
    public void SetTag(string tag, string value) { }

    internal override EngineObject CopyAsset() => new Material(this);

    internal TextureSlot Slot(string property) => textures.GetValueOrDefault(property, TextureSlot.Empty);

    private void SetSlot(string property, TextureSlot slot)
    {
        if (Slot(property) == slot)
            return;
        textures[property] = slot;
        look = null;
    }
}

internal readonly record struct TextureSlot(Texture? Texture, Vector2 Scale, Vector2 Offset)
{
    public static readonly TextureSlot Empty = new(null, Vector2.One, Vector2.Zero);
}
