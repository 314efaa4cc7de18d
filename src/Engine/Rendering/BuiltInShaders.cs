/*
 * Defines the fixed set of shaders as shared objects, each with a draw pass, a program name,
 * feature flags and an ordered property list. The static fields and properties are initialised
 * from top to bottom: the shared properties come first, then the named shaders, then the list that
 * Find searches. Moving one above something it uses would make it read null.
 */
using System.Numerics;

namespace Quarn.Engine;

/// <summary>All shaders. Content stores values by a property's position, so new properties are only ever added at the end.</summary>
internal static class BuiltInShaders
{
    public const string FallbackName = "Unlit/Texture";
    public const string Quads = "quads";

    private const string Surface = "surface";

    private static readonly ShaderProperty Color = new(Material.ColorProperty, ShaderPropertyKind.Color, Vector4.One);
    private static readonly ShaderProperty Texture = new(Material.TextureProperty, ShaderPropertyKind.Texture, default);
    /// <summary>
    /// The number sits in X; the other three components are unused zeros for a Float property.
    /// </summary>
    private static readonly ShaderProperty StencilComparison = new("_StencilComp", ShaderPropertyKind.Float, new Vector4(8, 0, 0, 0));

    public static Shader Fallback { get; } = new(FallbackName, DrawPass.Solid, Surface, ShaderFeatures.None, Color, Texture);

    public static Shader Interface { get; } = new("Quarn/Interface", DrawPass.Blended, Quads, ShaderFeatures.None, Color, Texture, StencilComparison);

    public static Shader Text { get; } = new("Quarn/Text", DrawPass.Blended, Quads, ShaderFeatures.Text, Color, Texture, StencilComparison);

    /// <summary>
    /// Fallback, Interface and Text are listed as the same instances that the properties return, so
    /// a search by name and direct access give one object.
    /// </summary>
    public static IReadOnlyList<Shader> All { get; } =
    [
        Fallback,
        new("Mobile/Diffuse", DrawPass.Solid, Surface, ShaderFeatures.Lit, Color, Texture),
        new("Legacy Shaders/Particles/Additive", DrawPass.Blended, Surface, ShaderFeatures.Additive, Color, Texture),
        new("Quarn/Floor", DrawPass.Floor, Surface, ShaderFeatures.Lit | ShaderFeatures.Opened, Color, Texture),
        new("Quarn/Sky", DrawPass.Sky, "sky", ShaderFeatures.None, Color,
            new("_HorizonColor", ShaderPropertyKind.Color, Vector4.One), new("_LowerColor", ShaderPropertyKind.Color, Vector4.One)),
        new("Quarn/Particles", DrawPass.Blended, Surface, ShaderFeatures.None, Color, Texture),
        Interface,
        new("Quarn/Interface Grey", DrawPass.Blended, Quads, ShaderFeatures.Grey, Color, Texture, StencilComparison),
        Text,
    ];

    /// <summary>
    /// Compares names exactly, case included: "unlit/texture" finds nothing. An unknown name gives
    /// null, not Fallback, so the caller must handle it.
    /// </summary>
    public static Shader? Find(string name)
    {
        foreach (var shader in All)
        {
            if (shader.Name == name)
                return shader;
        }

        return null;
    }
}
