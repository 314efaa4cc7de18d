using ObjectsInteractionsModule;
using Quarn.ContentBuilder.Bundles;
using Quarn.ContentBuilder.Tables;

namespace Quarn.ContentBuilder.Models;

/// <summary>Makes the bundles of the models that rows name: things to swallow, figures and what they carry.</summary>
internal static class ModelBundles
{
    // Round things would roll for ever.
    private const float Damping = 0.05f;

    public static byte[]? MakeItem(Sources sources, string name) =>
        Pack(name, sources, models => BuildItem(sources.Tables.Rows("production_items").First(row => row["bundle"] == name), models));

    public static byte[]? MakeFigure(Sources sources, string name) => Pack(name, sources, models => models.Build(name));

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
        if (item == null)
            return null;
        MakeSwallowable(item, (ProductionItemsEnum)row.Id);
        item.GetComponent<ResourceItem>()!.PaymentMesh = models.PaymentMeshOf(row["bundle"]);
        return item;
    }

    private static byte[]? Pack(string name, Sources sources, Func<ModelBuilder, SceneObject?> build)
    {
        using var bundle = new GraphicsBundle();
        if (build(new ModelBuilder(bundle, sources)) is not { } root)
            return null;
        bundle.AddGraphics(name, root);
        return bundle.ToBytes();
    }
}
