using Quarn.ContentBuilder.Effects;
using Quarn.ContentBuilder.Icons;
using Quarn.ContentBuilder.Levels;
using Quarn.ContentBuilder.Models;

namespace Quarn.ContentBuilder.Bundles;

/// <summary>
/// Everything that has a shape. Make it before a host runs: what is built beside a running game becomes part of its scene.
/// </summary>
internal static class ShapeBundles
{
    public static IEnumerable<BundleOutput> Build(ShapeSources sources) =>
        [.. ModelBundles.Build(sources), .. LevelBundles.Build(sources), .. EffectBundles.Build(sources), .. IconBundles.Build(sources)];
}
