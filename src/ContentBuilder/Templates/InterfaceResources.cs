/*
 * Reads the theme, makes one Kit from it and hands this to the factories that need it, so that
 * their templates share one heavy font and one set of atlases. Each finished root goes into the
 * asset bundle under a path made from its name. The scene, the atlases and the gallery's samples
 * follow.
 */
using ObrelEngine.Utils;
using Shop;
using TemplatesManagement;
using UIModule;

namespace Quarn.ContentBuilder.Templates;

/// <summary>Builds the first scene and all templates of the interface into the game.</summary>
internal static class InterfaceResources
{
    /// <summary>The template factories. The client finds a template by the component on its root, or through the system's configuration.</summary>
    private static readonly Func<Kit, Component>[] Templates =
    [
        LoadingScreen.Make, ConsentDialog.Make, BroadcastPanel.Make, DeveloperLabels.MakeVersion,
        StartWindow.Make, OptionsWindow.Make, ResultWindow.Make, ShopWindow.Make, PurchaseCompleteWindow.Make,
        CoinsWidget.Make, BaseBarWidget.Make, SettingsWidget.Make, QuestWidget.Make, ClockWidgets.MakeBuildingClock, ClockWidgets.MakeAttackClock,
        CargoWidget.Make, MessageWidget.Make,
        Markers.MakePlotMarker, Markers.MakeTargetMarker,
    ];

    public static void Add(Sources sources, AssetBundleWriter resources)
    {
        // Without a theme nothing is added, neither templates nor the scene.
        if (Theme.Read(sources) is not { } theme)
            return;
        var kit = new Kit(theme, new InterfaceArt(sources, theme));
        foreach (var make in Templates)
            Add(resources, make(kit), "Interface/");

        // These are asked for by their names.
        Add(resources, FlyingIcons.MakeIcon(kit));
        Add(resources, ShopCards.MakeItem(kit), ShopWidgetConstructor.TemplateFolder);
        Add(resources, ShopCards.MakeWideItem(kit), ShopWidgetConstructor.TemplateFolder);
        Add(resources, ExceptionDialog.Make(kit));
        Add(resources, new SceneObject(RuntimeHierarchyController.TemplateName).AddComponent<RuntimeHierarchyController>().Inactive());
        Add(resources, TestStoreScreen.Make(kit));
        Add(resources, HealthBillboard.Make(kit));
        // SetParent moves a held template under its holder, so this icon is a second one, apart
        // from the one added above.
        Add(resources, Holder(UITemplateHolders._UIModileTemplatesHolder, FlyingIcons.MakeIcon(kit)));
        Add(resources, Holder(TemplateHolders._SystemUITemplatesHolder, SystemCanvas.Make(), DeveloperLabels.MakeFrameCounter(kit)));

        resources.AddScene("Awake.scene", BootScene.Make(kit));
        // Must stay below the factories and the scene: sprites are drawn on first request, and one
        // requested later would miss this call.
        kit.Art.AddTo(resources);
        GallerySamples.Add(sources, theme, resources);
    }

    /// <summary>
    /// A root named "SettingsWidget" in "Interface/" becomes "Interface/SettingsWidget.template",
    /// so root names must differ within a folder.
    /// </summary>
    private static void Add(AssetBundleWriter resources, Component root, string folder = "") =>
        resources.AddTemplate($"{folder}{root.SceneObject.Name}.template", root.SceneObject);

    /// <summary>
    /// The templates array keeps the order of the arguments.
    /// </summary>
    private static TemplatesHolder Holder(string name, params Component[] held)
    {
        var root = new SceneObject(name);
        foreach (var template in held)
            template.Transform.SetParent(root.Transform, keepWorld: false);
        return root.AddComponent<TemplatesHolder>(holder => holder.templates = Array.ConvertAll(held, template => template.SceneObject));
    }
}
