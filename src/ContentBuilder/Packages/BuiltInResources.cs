using System.Text;
using Newtonsoft.Json.Linq;
using Quarn.ContentBuilder.Icons;
using Quarn.ContentBuilder.Pipeline;

namespace Quarn.ContentBuilder.Packages;

/// <summary>Writes the built-in resources, which the game has before it has loaded anything.</summary>
internal static class BuiltInResources
{
    public const string FileName = "resources" + AssetBundle.Extension;

    /// <summary>The keys of the embedded texts, shown before the language file is loaded, when it cannot be loaded, and to players who change the language.</summary>
    private static readonly string[] EmbeddedKeys =
    [
        "UI_Loading", "UI_NoContent", "Quarn_NoLevel",
        "UI_GDPR_Title", "UI_GDPR_Text1", "UI_GDPR_Text2", "UI_GDPR_AcceptButton", "UI_GDPR_ContinueButton",
        "Quarn_LanguageChosen",
    ];

    public static byte[] Make(Sources sources)
    {
        using var resources = new AssetBundleWriter();
        foreach (var add in Catalog.BuiltIn)
            add(sources, resources);
        return resources.ToBytes();
    }

    /// <summary>Adds the files that are built in unchanged, under their paths relative to their folder.</summary>
    public static void AddFiles(Sources sources, AssetBundleWriter resources)
    {
        foreach (string folder in (string[])["resources", "scenes"])
        {
            foreach (string file in sources.Files(folder))
                resources.Add(file[(folder.Length + 1)..], sources.Bytes(file)!);
        }
    }

    public static void AddVersion(Sources sources, AssetBundleWriter resources) => AddText(resources, "version.txt", sources.Release.Client);

    public static void AddWindowIcon(Sources sources, AssetBundleWriter resources)
    {
        if (SvgPicture.Draw(sources, "interface/pit.svg", 128) is { } icon)
            resources.Add("WindowIcon.png", icon);
    }

    /// <summary>Adds the paths of all files that the client loads through its files manager.</summary>
    public static void AddPaths(Sources sources, AssetBundleWriter resources)
    {
        var bundles = Catalog.Bundles.SelectMany(kind => kind.Names(sources).Select(name => kind.FileOf(sources, name)));
        AddText(resources, "AssetsPaths.txt", string.Join('\n', Output.Deploy(sources).Select(output => output.Path).Concat(bundles).Order(StringComparer.Ordinal)));
    }

    public static void AddEmbeddedTexts(Sources sources, AssetBundleWriter resources)
    {
        foreach (var language in sources.Tables.Rows("lang_settings").DistinctBy(row => row["tech_title"]))
        {
            var texts = sources.Texts.In(language["tech_title"]);
            var entries = EmbeddedKeys.Select(key => new JObject { ["id"] = key, ["lang_id"] = language.Id, ["text"] = texts.GetValueOrDefault(key) });
            AddText(resources, $"langs/embeddedLang_{language["tech_title"]}.json", new JObject { ["objects"] = new JArray(entries) });
        }
    }

    /// <summary>Adds the list of products that the game requests from the store before it has its tables.</summary>
    public static void AddStoreProducts(Sources sources, AssetBundleWriter resources)
    {
        const int appStore = 1;
        var products = sources.Tables.Rows("inapps").Select(row => new JObject
        {
            ["id"] = row["appstore_id"],
            ["type"] = row["product_type"] switch { "nonconsumable" => "NonConsumable", "subscription" => "Subscription", _ => "Consumable" },
        });
        AddText(resources, "InappsList.json", new JObject { ["PlatformId"] = appStore, ["Inapps"] = new JArray(products) });
    }

    private static void AddText(AssetBundleWriter resources, string name, JToken json) => AddText(resources, name, json.ToString(Newtonsoft.Json.Formatting.None));

    private static void AddText(AssetBundleWriter resources, string name, string text) => resources.Add(name, Encoding.UTF8.GetBytes(text));
}
