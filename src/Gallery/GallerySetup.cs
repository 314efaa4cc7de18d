using Quarn.Game;

namespace Quarn.Gallery;

/// <summary>The game's host options, extended by the gallery's components.</summary>
internal static class GallerySetup
{
    public static HostOptions Options =>
        GameSetup.Options with { GameAssemblies = [.. GameSetup.Options.GameAssemblies, typeof(GallerySetup).Assembly] };

    /// <summary>Each scene in <c>content/scenes</c> is named after the class that builds it.</summary>
    public static IEnumerable<string> SceneNames => typeof(GalleryScene).Assembly.GetTypes()
        .Where(type => type.IsSubclassOf(typeof(GalleryScene)) && !type.IsAbstract)
        .Select(type => type.Name)
        .Order(StringComparer.Ordinal);
}
