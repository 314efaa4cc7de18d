/*
 * Checks the interface templates in two directions: screens must catch the pointer so that the pit
 * is not steered behind them, and overlays must let it through. Which windows and widgets are
 * needed is found by reflection over the game's assembly, so a new window class there demands a
 * template without a change here. Check reports what is missing, tests both groups, and ends with
 * the general ObjectRules.
 */
using QuarnBuildingModule;
using QuarnGameUI;
using Shop;
using SystemUI;
using TemplatesManagement;
using UIModule;
using Uimodule;

namespace Quarn.ContentBuilder.ReadBack;

/// <summary>Checks that all interface templates exist, and block pointer input exactly where they should.</summary>
internal static class TemplateRules
{
    /// <summary>The templates that cover the screen, and so block the thumb stick.</summary>
    private static readonly Type[] Screens =
    [
        typeof(UILoadingScreenHierarchy), typeof(UIGDPRHierarchy), typeof(UIShopHierarchy), typeof(UIPurchaseCompleteHierarchy), .. PartsOf(typeof(UIWindow)),
    ];

    /// <summary>The templates that are drawn over the level and let pointer input through.</summary>
    private static readonly Type[] Overlays = [typeof(UIBroadcastHierarchy), typeof(FollowingMarkerHierarchy), typeof(TargetMarkerHierarchy), typeof(UIFlyingIconHierarchy)];

    /// <summary>Returns whether the templates are usable.</summary>
    public static bool Check(IReadOnlyList<SceneObject> templates, Inspection inspection)
    {
        // Holds every nested object as well, whereas the search for missing templates looks at the
        // roots alone.
        var all = new ObjectTree(templates);
        // Types are compared exactly, so a template with a derived component does not stand in for
        // its base. None and two are both reported.
        Type[] missing = [.. Screens.Concat(Overlays).Concat(PartsOf(typeof(UIElementController))).Where(type => templates.Count(root => root.GetComponent(type)?.GetType() == type) != 1)];
        foreach (var type in missing)
            inspection.Error($"The game needs exactly one template with {type.Name} on its root. InterfaceResources lists what makes them.");
        // A screen counts only by a component on its root, just as in the search above.
        foreach (var screen in templates.Where(root => Array.Exists(Screens, type => root.GetComponent(type) != null)))
            ScreenTakesThePointer(screen, inspection);
        // Overlays are looked for at any depth, so one nested inside another template is held to
        // the same rule.
        foreach (var overlay in all.All<Transform>().Select(node => node.SceneObject).Where(IsOverlay))
            OverlayTakesNoClick(overlay, inspection);
        foreach (var options in all.All<UIGameOptionsWindowHierarchy>())
            inspection.Need(options.vibrationToggle == null && options.backButton == null,
                "The options must have neither vibration switch nor back button: the one cannot be switched off, the other does nothing.");
        // ObjectRules comes first in the condition, so that its problems are reported even when a
        // template is missing.
        return ObjectRules.Check(all, inspection) && missing.Length == 0;
    }

    /// <summary>The components that all windows, or all widgets, need on their templates' roots: the T of <see cref="UIWindow{T}"/>, for one.</summary>
    private static IEnumerable<Type> PartsOf(Type view) => view.Assembly.GetTypes()
        .Where(type => type.IsSubclassOf(view) && type.BaseType is { IsGenericType: true, ContainsGenericParameters: false })
        .Select(type => type.BaseType!.GetGenericArguments()[0]);

    /// <summary>
    /// The version label is known by its object's name, the others by a component.
    /// </summary>
    private static bool IsOverlay(SceneObject node) =>
        node.Name == TemplateNames.UIClientVersion || node.GetComponent<FrameCounter>() != null || Array.Exists(Overlays, type => node.GetComponent(type) != null);

    /// <summary>
    /// A single graphic has to meet all conditions: take the pointer, be active up to the root, and
    /// have only stretched RectTransforms from itself upwards. One narrow parent would leave part
    /// of the screen open.
    /// </summary>
    private static void ScreenTakesThePointer(SceneObject screen, Inspection inspection) => inspection.Need(
        ObjectTree.Below<Graphic>(screen).Exists(cover => TakesPointer(cover) && ObjectTree.IsActive(cover) && ObjectTree.Upwards(cover.Transform).OfType<RectTransform>().All(BootSceneRules.IsStretched)),
        $"{screen.Name} needs a graphic over the whole screen that takes the pointer, or the pit can be steered behind it.");

    private static void OverlayTakesNoClick(SceneObject overlay, Inspection inspection)
    {
        // Below includes inactive parts, so a control that is hidden at first is reported too.
        foreach (var part in ObjectTree.Below<Component>(overlay).Where(TakesPointer))
            inspection.Error($"{ObjectTree.PathOf(part)} takes the pointer, so the pit could not be steered from there.");
    }

    /// <summary>
    /// The condition on groups applies to graphics and controls alike. One CanvasGroup that does
    /// not block the pointer, on the part or any ancestor, is enough to let it through.
    /// </summary>
    private static bool TakesPointer(Component part) => part is Graphic { TakesPointer: true } or Control
        && !ObjectTree.Upwards(part.Transform).Any(node => node.SceneObject.GetComponent<CanvasGroup>() is { BlocksPointer: false });
}
