using ObrelEngine.Utils;
using Quarn.ContentBuilder.Shapes;
using QuarnGameUI;
using UIModule;

namespace Quarn.ContentBuilder.Templates;

/// <summary>The first scene: what starts the game, and the root of its interface. Camera and light come with the level.</summary>
internal static class BootScene
{
    public static SceneObject[] Make(Kit kit)
    {
        var start = new SceneObject("Executor");
        start.AddComponent<CachedAssemblyScannerHolder>();
        start.AddComponent<Executor>();
        var reporter = new SceneObject("LogReporter");
        reporter.AddComponent<LogReporterController>();
        var main = MakeInterface(kit).SceneObject;

        // Last, so that on a restart the interface is gone before the closing menu would show it again.
        var debugMenu = new SceneObject("DebugMenu");
        debugMenu.AddComponent<DebugMethodCallerRuntimeWindow>(window => window.hideOnOpen = [main]);
        return [start, reporter, main, debugMenu];
    }

    private static MainUIHierarchy MakeInterface(Kit kit)
    {
        var root = Nodes.Canvas("MainUI", sortingOrder: 0);
        var cover = root.Picture("Curtain", null, Spot.Whole, (Color)Palette.Ground with { A = 0 });
        cover.LetPointerThrough();
        cover.Add<LevelCurtain>(curtain => (curtain.cover, curtain.closeSeconds) = (cover, kit.Theme.Seconds.Plate));
        var stickArea = root.Node("Joystick", Spot.Whole);
        return root.Add<MainUIHierarchy>(main =>
        {
            main.MainCanvas = root.SceneObject.GetComponent<Canvas>()!;
            main.layers = [.. Enum.GetValues<WidgetLayer>().Select(layer => new WidgetLayerContainer { layer = layer, container = root.Node($"{layer}", Spot.Whole) })];

            // Over the markers, and below the windows that come later.
            main.BattleTextSpawner = BattleTexts.Add(main.GetParent(WidgetLayer.MiddleWindow), kit);
            main.FlyingIcons = FlyingIcons.AddLayer(main.GetParent(WidgetLayer.TopWidget));
            AddStick(stickArea, root, kit.Art);
        });
    }

    /// <summary>Adds the thumb stick. Its drag area lies below all widgets; the ring is drawn over them, since a drag may begin on a panel.</summary>
    private static void AddStick(Component area, Component root, InterfaceArt art)
    {
        var ring = root.Picture("Ring", art.Stick, Spot.Sized(InterfaceArt.StickSize, InterfaceArt.StickSize)).Inactive();
        ring.LetPointerThrough();
        var knob = ring.Picture("Knob", art.Knob, Spot.Sized(InterfaceArt.KnobWidth, InterfaceArt.KnobHeight));
        area.Add<Joystick>(stick => (stick.Ring, stick.Knob) = (ring.Rect(), knob.Rect()));
    }
}
