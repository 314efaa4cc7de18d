/*
 * Tests FaderTween, PositionTween and PopupManager by stepping a headless host frame by frame. The
 * two tween tests set Time.Scale to 0, so they pass only if the animations run on unscaled time.
 * Callbacks write to a log, which shows whether an ending was announced and how often.
 */
using System.Numerics;
using UIModule;

namespace Quarn.Client.Tests.Ui;

public sealed class AppearanceTests : IDisposable
{
    private readonly InterfaceGame game = new();
    private readonly List<string> log = [];

    public void Dispose() => game.Dispose();

    [Fact]
    public void AFadeReplacesTheOneBeforeAndStopEndsIt()
    {
        var panel = game.OnCanvas("Panel");
        var fader = new FaderTween(panel, 0.4f);
        var group = panel.GetComponent<CanvasGroup>()!;
        Time.Scale = 0;

        fader.PlayBackwards(() => log.Add("hidden"));
        Assert.Equal(1, group.Alpha);
        game.Host.Step(12);
        Assert.InRange(group.Alpha, 0.1f, 0.9f);
        // The new fade starts at 0 wherever the old one stood, and the "hidden" of the old one is
        // dropped.
        fader.PlayForward(() => log.Add("shown"));
        Assert.Equal(0, group.Alpha);
        // Stop jumps to the end of the fade and runs its callback; the second Stop finds nothing
        // running and must not repeat it.
        fader.Stop();
        Assert.Equal((1, "shown"), (group.Alpha, string.Join(' ', log)));
        fader.Stop();

        // A callback may start the next fade from within Stop. That fade has to survive the call
        // and reach 1.
        fader.PlayBackwards(() => fader.PlayForward(null));
        fader.Stop();
        game.Host.Step(30);
        Assert.Equal(1, group.Alpha);
        EngineObject.DestroyNow(panel);
        // With the panel destroyed the callback stays silent, so the log keeps its one entry.
        fader.PlayForward(() => log.Add("too late"));
        fader.Stop();
        game.Host.Step();
        Assert.Single(log);
    }

    [Fact]
    public void AnObjectMovesInToItsPlace()
    {
        var panel = game.OnCanvas("Panel");
        var place = (RectTransform)panel.Transform;
        place.AnchoredPosition = new Vector2(30, 40);
        var move = new PositionTween(panel, new Vector2(0, 200), 0.2f);
        Time.Scale = 0;
        // Forward runs from the place plus the offset, 40 + 200 = 240, to the place itself;
        // backwards ends at 240.
        move.PlayForward(() => log.Add("there"));
        Assert.Equal(new Vector2(30, 240), place.AnchoredPosition);
        game.Host.Step(20);
        Assert.Equal(new Vector2(30, 40), place.AnchoredPosition);
        move.PlayBackwards(null);
        game.Host.Step(20);
        Assert.Equal(new Vector2(30, 240), place.AnchoredPosition);
        Assert.Single(log);
    }

    [Fact]
    public void APopupStaysUntilTheNextClickEnds()
    {
        var template = game.OnCanvas("Popup");
        template.AddComponent<UIPopupHierarchy>().label = template.AddComponent<Label>();
        var popups = game.Context.shared.Add<PopupManager>();
        popups.Template = template.GetComponent<UIPopupHierarchy>()!;

        var text = "17 seconds";
        // The updater's text replaces "Hello", and the updater returns false once the text is
        // empty.
        var first = new PopupArgs { text = "Hello", anchor = game.canvas.Transform, autoUpdater = (out string value) => (value = text) != "" };
        popups.ShowPopup(first);
        game.Host.Step();
        Assert.Equal("17 seconds", first.instance!.label.Text);

        // The updater of a popup that was replaced has no say any more.
        var second = new PopupArgs { text = "Shop" };
        popups.ShowPopup(second);
        text = "";
        game.Host.Step(2);
        Assert.Equal((true, false), (first.disposed, second.disposed));

        // Pressing leaves the popup open; the release closes it.
        game.Host.Input.Button(0, true);
        game.Host.Step();
        Assert.False(second.disposed);
        game.Host.Input.Button(0, false);
        game.Host.Step();
        Assert.True(second.disposed);
    }
}
