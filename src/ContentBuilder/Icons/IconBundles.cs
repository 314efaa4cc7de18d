using System.Globalization;
using System.Text;
using Newtonsoft.Json.Linq;
using Quarn.ContentBuilder.Bundles;
using SpriteAtlasModule;

namespace Quarn.ContentBuilder.Icons;

/// <summary>Makes the atlas of all icons that belong together, and a bundle for each that comes alone.</summary>
internal static class IconBundles
{
    /// <summary>Pixels a side. The largest place for an icon is that of a shop item on a large screen.</summary>
    private const int Size = 192;

    private const string Atlas = "project_icons";
    private const string AtlasFile = Atlas + ".atlas";

    public static IEnumerable<BundleOutput> Build(ShapeSources sources)
    {
        var atlas = new SpriteAtlasWriter();
        int count = 0;
        foreach (string name in sources.Names("icons", ".svg"))
        {
            if (SvgPicture.Draw(sources, $"icons/{name}.svg", Size) is not { } picture)
                continue;
            atlas.Add(name, picture);
            count++;
        }

        if (count > 0)
        {
            using var bundle = new AssetBundleWriter();
            bundle.Add(AtlasFile, atlas.Write());
            bundle.Add("SpriteHolder.asset", WriteHolder());

            // The client reads the date from the last characters of the name.
            string date = sources.Release.Date.ToString("yyyyMMdd_HHmmss", CultureInfo.InvariantCulture);
            yield return new BundleOutput("sprite_atlases", Atlas, $"{Atlas}_{date}{AssetBundle.Extension}", bundle.ToBytes());
        }

        foreach (string name in sources.Names("icons/single", ".svg"))
        {
            if (SvgPicture.Draw(sources, $"icons/single/{name}.svg", Size) is not { } picture)
                continue;
            var sprite = new SpriteAtlasWriter();
            sprite.Add(name, picture);
            using var bundle = new AssetBundleWriter();
            bundle.Add(name + ".sprite", sprite.Write());
            yield return new BundleOutput("sprites", name, bundle.ToBytes());
        }
    }

    private static byte[] WriteHolder() => Encoding.UTF8.GetBytes(new JObject
    {
        ["type"] = typeof(SpriteHolder).FullName,
        ["fields"] = new JObject { [nameof(SpriteHolder.spriteAtlas)] = AtlasFile },
    }.ToString());
}
