using System.Text;
using Newtonsoft.Json.Linq;
using SpriteAtlasModule;

namespace Quarn.ContentBuilder.Icons;

/// <summary>Builds the icon atlas, and a separate bundle for each single icon.</summary>
internal static class IconBundles
{
    /// <summary>An icon's width and height in pixels. The largest place for an icon is that of a shop item on a large screen.</summary>
    private const int Size = 192;

    public static byte[] MakeAtlas(Sources sources, string name)
    {
        var atlas = new SpriteAtlasWriter();
        foreach (string icon in sources.Names("icons", ".svg"))
        {
            if (SvgPicture.Draw(sources, $"icons/{icon}.svg", Size) is { } picture)
                atlas.Add(icon, picture);
        }

        string atlasFile = name + ".atlas";
        using var bundle = new AssetBundleWriter();
        bundle.Add(atlasFile, atlas.Write());
        bundle.Add("SpriteHolder.asset", WriteHolder(atlasFile));
        return bundle.ToBytes();
    }

    public static byte[]? MakeSingle(Sources sources, string name)
    {
        if (SvgPicture.Draw(sources, $"icons/single/{name}.svg", Size) is not { } picture)
            return null;
        var sprite = new SpriteAtlasWriter();
        sprite.Add(name, picture);
        using var bundle = new AssetBundleWriter();
        bundle.Add(name + ".sprite", sprite.Write());
        return bundle.ToBytes();
    }

    private static byte[] WriteHolder(string atlasFile) => Encoding.UTF8.GetBytes(new JObject
    {
        ["type"] = typeof(SpriteHolder).FullName,
        ["fields"] = new JObject { [nameof(SpriteHolder.spriteAtlas)] = atlasFile },
    }.ToString(Newtonsoft.Json.Formatting.None));
}
