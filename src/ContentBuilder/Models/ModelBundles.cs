using ObjectsInteractionsModule;
using Quarn.ContentBuilder.Bundles;
using Quarn.ContentBuilder.Tables;

namespace Quarn.ContentBuilder.Models;

/// <summary>Makes the bundles of the models that rows name: things to swallow, figures and what they carry.</summary>
internal static class ModelBundles
{
    private const string Items = "production_items";
    private const string Figures = "item_model";

    // Round things would roll for ever.
    private const float Damping = 0.05f;

    public static IEnumerable<BundleOutput> Build(ShapeSources sources)
    {
        foreach (var row in sources.Tables.Rows(Items).DistinctBy(row => row["bundle"]))
        {
            if (Pack(Items, row["bundle"], sources, models => BuildItem(row, models)) is { } output)
                yield return output;
        }

        foreach (string name in sources.Tables.Rows(Figures).Select(row => row["bundle"]).Where(name => name.Length > 0).Distinct())
        {
            if (Pack(Figures, name, sources, models => models.Build(name)) is { } output)
                yield return output;
        }
    }

    /// <summary>Gives a thing what it needs to lie in the world and to be swallowed.</summary>
    public static void MakeSwallowable(SceneObject item, ProductionItemsEnum type, int entryId = 0)
    {
        item.Layer = SceneLayers.LocationObject;
        item.AddComponent<RigidBody>().AngularDamping = Damping;
        item.AddComponent<ResourceItem>(thing =>
        {
            thing.Type = type;
            thing.EntryId = entryId;
            thing.Renderer = item.GetComponent<MeshRenderer>()!;
        });
    }

    private static SceneObject? BuildItem(SourceRow row, ModelBuilder models)
    {
        var item = models.BuildItem(row["bundle"]);
        if (item != null)
            MakeSwallowable(item, (ProductionItemsEnum)row.Id);
        return item;
    }

    private static BundleOutput? Pack(string table, string name, ShapeSources sources, Func<ModelBuilder, SceneObject?> build)
    {
        using var bundle = new GraphicsBundle();
        if (build(new ModelBuilder(bundle, sources)) is not { } root)
            return null;
        bundle.AddGraphics(name, root);
        return new BundleOutput(table, name, bundle.ToBytes());
    }
}
