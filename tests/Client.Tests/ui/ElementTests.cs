/*
 * Tests the life cycle of UIElementController through Panel, which records its OnInit, OnEnable
 * and OnDisable calls. TryInitializeHierarchy first ties the controller to a scene object, either
 * one already on the canvas or one made from the template registered here, and SetActive then
 * drives the calls.
 */
using ObrelEngine.Utils;
using UIModule;

namespace Quarn.Client.Tests.Ui;

public sealed class ElementTests : IDisposable
{
    private readonly InterfaceGame game = new(resources =>
    {
        var template = InterfaceGame.Element("Panel");
        template.AddComponent<PanelHierarchy>();
        resources.AddTemplate("Panel.template", template);
    });

    public void Dispose() => game.Dispose();

    /// <summary>"+" shows, "-" hides, "." lets half a fade pass, "x" destroys the object.</summary>
    [Theory]
    [InlineData(false, "-++--+", "init enable disable enable")]
    [InlineData(true, "+-.....", "init enable disable")]
    [InlineData(true, "+.-.+", "init enable disable enable")]
    [InlineData(true, "+-+-", "init enable disable enable")]
    [InlineData(false, "+x-+", "init enable disable enable")]
    [InlineData(true, "+x-..", "init enable")]
    public void EnableAndDisableTakeTurns(bool fades, string steps, string calls)
    {
        // With fading, OnDisable waits for the hide to finish or to be cut short by a show. In
        // "+-+-" the first hide is cut short and gets its "disable"; the last is still fading when
        // the calls are compared. A repeated "+" or "-" adds no call, nor does a "-" before the
        // first show.
        var panel = new Panel { Fades = fades };
        game.OnCanvas("Panel").AddComponent<PanelHierarchy>();
        Assert.True(panel.TryInitializeHierarchy(game.Context, game.canvas.Transform));
        panel.SetContext(game.Context);
        foreach (var step in steps)
        {
            if (step == '.')
                game.Host.Step(10);
            else if (step == 'x')
                EngineObject.DestroyNow(panel.Shown);
            else
                panel.SetActive(step == '+');
        }

        // After the object is destroyed an instant hide still brings "disable", while a fading one
        // does not.
        Assert.Equal(calls, string.Join(' ', panel.Calls));
    }

    [Fact]
    public void AnElementWithoutAPlaceInTheSceneBringsItsTemplateAndTakesItAlong()
    {
        var panel = new Panel();
        Assert.True(panel.TryInitializeHierarchy(game.Context, game.canvas.Transform));
        // The instance made from the template starts hidden, with its id taken from the Id
        // attribute.
        Assert.Equal(("panel", false), (panel.ElementId, panel.Shown.ActiveSelf));
        Assert.Same(game.canvas.Transform, panel.Shown.Transform.Parent);
        panel.Dispose();
        Assert.False(panel.Shown.Exists());

        // Found by its component, as the name differs from the template's. The panel can be tied
        // again after Dispose.
        var own = game.OnCanvas("Own");
        own.AddComponent<PanelHierarchy>();
        Assert.True(panel.TryInitializeHierarchy(game.Context, game.canvas.Transform));
        Assert.Same(own, panel.Shown);
        // This type has neither an object nor a template, which gives false and no exception.
        Assert.False(new Unknown().TryInitializeHierarchy(game.Context, game.canvas.Transform));
    }

    public sealed class PanelHierarchy : UIBaseHierarchy;

    public sealed class UnknownHierarchy : UIBaseHierarchy;

    private sealed class Unknown : UIElementController<UnknownHierarchy>;

    [Id("panel")]
    private sealed class Panel : UIElementController<PanelHierarchy>
    {
        public readonly List<string> Calls = [];

        public bool Fades { get; init; }

        public SceneObject Shown => sceneObject_!;

        protected override bool DefaultAppearanceTween => Fades;

        protected override void OnInit() => Calls.Add("init");

        protected override void OnEnable() => Calls.Add("enable");

        protected override void OnDisable() => Calls.Add("disable");
    }
}
