namespace Quarn.Engine;

/// <summary>What quads are drawn with when nobody chose a material. Shared, so that neighbours go out in one call.</summary>
internal static class QuadMaterials
{
    private static Material? image, text;

    public static Material Image => image ??= new Material(BuiltInShaders.Interface);

    public static Material Text => text ??= new Material(BuiltInShaders.Text);

    [ResetsStatics]
    private static void Reset() => image = text = null;
}
