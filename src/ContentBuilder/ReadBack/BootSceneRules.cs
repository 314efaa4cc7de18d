/*
 * Inspects the scene that the game starts with, as one step of the check of the built-in
 * resources. General object checks come first and end the inspection if they fail; after that each
 * finding is reported on its own, so one run can show several. The checks of the interface need
 * its root, and those of the joystick and flying icons also need sound containers.
 */
using System.Numerics;
using ObrelEngine.Utils;
using QuarnGameUI;
using UIModule;

namespace Quarn.ContentBuilder.ReadBack;

/// <summary>Checks that the first scene starts the game and holds the root of its interface.</summary>
internal static class BootSceneRules
{
    public static void Check(ObjectTree scene, Inspection inspection)
    {
        if (!ObjectRules.Check(scene, inspection))
            return;
        // A missing component passes this comparison, since null is not true; the next one lets
        // null pass in the same way.
        inspection.Need(scene.One<Executor>(inspection)?.useLegacySaveSerializer != true, "The first scene must not switch on the old form of saves.");
        inspection.Need(scene.One<CachedAssemblyScannerHolder>(inspection)?.Enabled != false, $"{nameof(CachedAssemblyScannerHolder)} has to be enabled.");
        scene.One<LogReporterController>(inspection);
        inspection.Need(!scene.All<Camera>().Any() && !scene.All<Light>().Any(), "The first scene must have neither camera nor light: they come with the level.");
        if (scene.One<MainUIHierarchy>(inspection) is not { } main)
            return;
        // The second check takes the minimum over the layers and asks for the top container, so it
        // runs only once all five are known to exist.
        if (ContainersStandInOrder(main, inspection))
            StickAndIconsHaveTheirLayers(main, scene.One<Joystick>(inspection), inspection);
        BattleTextsAreReady(main.BattleTextSpawner, inspection);
        inspection.Need(scene.One<DebugMethodCallerRuntimeWindow>(inspection)?.hideOnOpen.Contains(main.SceneObject) != false, "The debug menu has to hide the interface.");
    }

    private static bool ContainersStandInOrder(MainUIHierarchy main, Inspection inspection)
    {
        // Sorts by position among the siblings and then compares the layer numbers. If 300 lies
        // before 200, the result is 100, 300, 200, 400, 500 and fails, as does a missing or
        // additional layer.
        bool isSound = main.layers.OrderBy(entry => entry.container.SiblingIndex).Select(entry => (int)entry.layer).SequenceEqual([100, 200, 300, 400, 500])
            && main.layers.All(entry => entry.container is RectTransform node && IsStretched(node));
        inspection.Need(isSound, "The interface needs five stretched containers, 100 to 500 in this order.");
        return isSound;
    }

    private static void StickAndIconsHaveTheirLayers(MainUIHierarchy main, Joystick? stick, Inspection inspection)
    {
        // Missing icons are reported as well, because null does not equal true.
        inspection.Need(main.FlyingIcons?.Transform.IsChildOf(main.GetParent(WidgetLayer.TopWidget)) == true, "The flying icons belong into container 500.");
        inspection.Need(stick == null || stick.Transform.SiblingIndex < main.layers.Min(entry => entry.container.SiblingIndex),
            "The joystick has to lie below all containers, or it takes their clicks.");
    }

    /// <summary>The text templates must be active: a copy of an inactive one would measure its text as 0.</summary>
    private static void BattleTextsAreReady(BattleTextSpawner spawner, Inspection inspection)
    {
        foreach (var template in (BattleText[])[spawner.scoreBTTemplate, spawner.sizeUpBTemplate])
            inspection.Need(ObjectTree.IsActive(template) && template._text.Text.Length == 0, $"{ObjectTree.PathOf(template)} has to be active, and empty.");
    }

    /// <summary>
    /// Compares exactly: anchors in the parent's opposite corners and no difference in size, so the
    /// node is as large as its parent.
    /// </summary>
    public static bool IsStretched(RectTransform node) => node.AnchorMin == Vector2.Zero && node.AnchorMax == Vector2.One && node.SizeDelta == Vector2.Zero;
}
