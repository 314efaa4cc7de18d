namespace Quarn.Engine;

/// <summary>The default materials of quads. Shared, so that neighbours share a draw call.</summary>
internal static class QuadMaterials
{
    private static Material? image, text;

    public static Material Image => image ??= new Material(BuiltInShaders.Interface);

    public static Material Text => text ??= new Material(BuiltInShaders.Text);

    [ResetsStatics]
    private static void Reset() => image = text = null;
}
