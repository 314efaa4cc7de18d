/*
 * Checks how UIManager picks a HUD state from several layers and shows or hides the registered
 * elements to match. The constructor loads three linked content tables and registers a, b and c;
 * Shown spells out the result, so "abplain" means a without a mode and b with the mode plain.
 * Element exposes the controller's hooks as delegates, through which some tests call back into the
 * manager or throw while it is at work.
 */
using UIModule;
using Uimodule;

namespace Quarn.Client.Tests.Ui;

public sealed class HudTests : IDisposable
{
    private readonly InterfaceGame game = new();
    private readonly UIManager manager;
    private readonly Dictionary<string, Element> elements = [];

    public HudTests()
    {
        // State 1 shows a and b, state 2 shows b in another way, state 3 shows c and an element that has no row.
        (int State, int Element, string Mode)[] shown = [(1, 1, ""), (1, 2, "plain"), (2, 2, "large"), (3, 3, ""), (3, 9, "")];
        // Row ids start at 1, hence the id - 1 for the arrays. An element belongs to the row whose
        // tech_title equals the id it was created with.
        game.content.Load(new()
        {
            ["ui_element"] = Rows(3, id => new() { ["tech_title"] = "abc"[id - 1].ToString() }),
            ["hud_state"] = Rows(3, id => new() { ["stat_title"] = id == 2 ? "" : $"state {id}" }),
            ["hud_state_element"] = Rows(shown.Length, id => new()
            {
                ["hud_state"] = shown[id - 1].State,
                ["ui_element"] = shown[id - 1].Element,
                ["mode"] = shown[id - 1].Mode,
            }),
        });
        manager = game.Context.GetSharedObject<UIManager>();
        foreach (var id in new[] { "a", "b", "c" })
            manager.RegisterElement(elements[id] = new Element(game.OnCanvas(id), id));
    }

    private string Shown => string.Concat(elements.Where(entry => entry.Value.IsActive).Select(entry => entry.Key + entry.Value.mode));

    public void Dispose() => game.Dispose();

    [Fact]
    public void TheHighestLayerWithAStateDecides()
    {
        Assert.Equal("abc", Shown);
        manager.UpdateHud(1, HudLayer.ByGameMode);
        Assert.Equal("abplain", Shown);
        // The window layer outranks the game mode. State 2 has an empty title, so statName keeps
        // the "state 1" of the state before.
        manager.UpdateHud(2, HudLayer.ByWindow);
        Assert.Equal(("blarge", "state 1"), (Shown, HudStateChanged.statName));

        // A wish below changes nothing yet, but what somebody has hidden meanwhile is there again.
        elements["b"].SetActive(false);
        manager.UpdateHud(3, HudLayer.ByGameMode);
        Assert.Equal("blarge", Shown);
        manager.Clear(HudLayer.ByWindow);
        Assert.Equal("c", Shown);
        // With no layer left, the last state stays on screen.
        manager.Clear(HudLayer.ByGameMode);
        Assert.Equal("c", Shown);
        // No row links an element to state 99, so everything is hidden.
        manager.UpdateHud(99, HudLayer.ByDebug);
        Assert.Equal("", Shown);
    }

    [Fact]
    public void AStateThatAnElementAsksForReplacesTheOneThatShowsIt()
    {
        // Hidden first, so that state 1 has to enable it, which raises the request for state 3 in
        // the middle of that update.
        elements["a"].SetActive(false);
        elements["a"].Enabled = () => manager.UpdateHud(3, HudLayer.ByScenario);
        manager.UpdateHud(1, HudLayer.ByGameMode);
        // The nested request wins: neither a nor b may be left over from the outer update.
        Assert.Equal("c", Shown);
    }

    [Fact]
    public void AnElementWithoutAnIdIsInNoState()
    {
        var nameless = new Element(game.OnCanvas("nameless"), null!);
        manager.RegisterElement(nameless);
        // The null id must not break the lookup; the element is hidden like others outside the
        // state.
        manager.UpdateHud(3, HudLayer.ByGameMode);
        Assert.Equal(("c", false), (Shown, nameless.IsActive));
    }

    [Fact]
    public void ElementsMayRegisterOthersWhileTheyAreUpdated()
    {
        var late = new Element(game.OnCanvas("late"), "late");
        elements["a"].SetActive(true);
        elements["a"].SetActive(false);
        elements["a"].SetActive(true);
        elements["a"].Updated = () =>
        {
            // Cleared first, so the late element is registered once and not again in the next
            // frame.
            elements["a"].Updated = null;
            manager.RegisterElement(late);
            late.SetActive(false);
            late.SetActive(true);
        };
        game.Host.Step(3);
        // Registration happens during the first of the three frames, so two updates are certain
        // and a third is not.
        Assert.True(late.Updates >= 2);

        game.Context.Dispose();
        Assert.True(late.Disposed && !late.IsActive);
        Assert.Empty(game.reports.All);
    }

    [Fact]
    public void AnElementThatThrowsTakesNoOtherAlong()
    {
        elements["a"].Enabled = elements["a"].Updated = elements["a"].Disabled = () => throw new InvalidOperationException("a");
        manager.UpdateHud(1, HudLayer.ByGameMode);
        Assert.Equal("abplain", Shown);
        game.Host.Step();
        Assert.Equal(1, elements["b"].Updates);
        manager.UpdateHud(3, HudLayer.ByGameMode);
        Assert.Equal("c", Shown);

        manager.UpdateHud(1, HudLayer.ByGameMode);
        game.Context.Dispose();
        Assert.All(elements.Values, element => Assert.True(element.Disposed));
        // One report for each throwing call of a: enable, update, disable, enable again, and
        // disable on disposal.
        Assert.Equal(5, game.reports.All.Count);
    }

    private static List<Dictionary<string, object>> Rows(int count, Func<int, Dictionary<string, object>> fill) =>
        Enumerable.Range(1, count).Select(id => new Dictionary<string, object>(fill(id)) { ["id"] = id }).ToList();

    private sealed class Element(SceneObject sceneObject, string id) : UIElementController(sceneObject, id)
    {
        public Action? Enabled;
        public Action? Disabled;
        public Action? Updated;
        public int Updates;

        protected override void OnEnable() => Enabled?.Invoke();

        protected override void OnDisable() => Disabled?.Invoke();

        protected override void OnUpdate()
        {
            // Counted before the callback, so an update that throws counts too.
            Updates++;
            Updated?.Invoke();
        }
    }
}
