using Quarn.ContentBuilder.Animations;
using Quarn.ContentBuilder.Behaviours;
using Quarn.ContentBuilder.Checks;
using Quarn.ContentBuilder.Checks.Levels;
using Quarn.ContentBuilder.Checks.Tables;
using Quarn.ContentBuilder.Effects;
using Quarn.ContentBuilder.Icons;
using Quarn.ContentBuilder.Levels;
using Quarn.ContentBuilder.Models;
using Quarn.ContentBuilder.Packages;
using Quarn.ContentBuilder.Pipeline;
using Quarn.ContentBuilder.ReadBack;
using Quarn.ContentBuilder.Sounds;
using Quarn.ContentBuilder.Templates;
using Quarn.ContentBuilder.Texts;

namespace Quarn.ContentBuilder;

/// <summary>
/// The list of all that the builder makes and checks. Each entry reads only through the <see cref="Sources"/> that it is given, and reports
/// problems there: that is how a build knows what to rebuild. No host runs meanwhile, so no component wakes.
/// </summary>
internal static class Catalog
{
    /// <summary>The kinds of bundles. Each builds one bundle for each name in its table's "bundle" column.</summary>
    public static readonly BundleKind[] Bundles =
    [
        new("quarn_levels", "levels/{0}.json", LevelBundles.Make) { Inspect = LevelSceneRules.Check },
        new("production_items", "models/{0}.json", ModelBundles.MakeItem) { Inspect = BundleRules.CheckItem },
        new("item_model", "models/{0}.json", ModelBundles.MakeFigure) { Inspect = BundleRules.CheckFigure },
        new("animations", "animations/{0}.json", AnimationBundles.Make),
        new("effects", "effects/{0}.json", EffectBundles.Make) { Inspect = BundleRules.CheckEffect },
        new("mob_behavior", "behaviours/{0}.json", TreeBundles.Make),
        new("sprite_atlases", "icons", IconBundles.MakeAtlas) { Inspect = BundleRules.CheckAtlas, IsDated = true, NeedsEngine = false },
        new("sprites", "icons/single/{0}.svg", IconBundles.MakeSingle) { Inspect = BundleRules.CheckIcon, NeedsEngine = false },
        new(SoundBundles.Table, "sounds/{0}.json", SoundBundles.Make) { Inspect = BundleRules.CheckSound, NeedsEngine = false },
    ];

    /// <summary>The writers of the built-in resources. Later entries may refer to what earlier ones have added.</summary>
    public static readonly Action<Sources, AssetBundleWriter>[] BuiltIn =
    [
        BuiltInResources.AddFiles,
        BuiltInResources.AddVersion,
        BuiltInResources.AddWindowIcon,
        BuiltInResources.AddPaths,
        BaseControllers.Add,
        BuiltInResources.AddEmbeddedTexts,
        BuiltInResources.AddStoreProducts,
        InterfaceResources.Add,
    ];

    /// <summary>Checks of the sources. They run whatever else is wrong, so none may count on a row or a file being there.</summary>
    public static readonly Action<Sources>[] Rules =
    [
        SchemaRules.Check,
        FixedRowRules.Check,
        PitRules.Check,
        EnemyRules.Check,
        MobRules.Check,
        BuildingRules.Check,
        InterfaceRules.Check,
        ShopRules.Check,
        RewardRules.Check,
        SystemRules.Check,
        LevelRules.Check,
        QuestRules.Check,
        SpawnerRules.Check,
        ItemRules.Check,
        PlotRules.Check,
        ModelRules.Check,
        TextRules.Check,
        PatchRules.Check,
    ];
}
