/*
 * Checks, through simulated clicks on a headless host, which registered buttons
 * ActionsBusController lets act. One log takes both sides: handlers add entries of their own, and
 * the ElementInvokedEvent subscription adds the element id and in-game id. The tests tell the two
 * apart by length or text, so a handler's entry must not look like an event line.
 */
using UIActionsBusModule;
using UIModule;

namespace Quarn.Client.Tests.Ui;

public sealed class ActionsBusTests : IDisposable
{
    private readonly InterfaceGame game = new();
    private readonly ActionsBusController bus;
    private readonly List<string> log = [];

    public ActionsBusTests()
    {
        bus = game.Context.shared.Add<ActionsBusController>();
        game.playground.eternal.events.Subscribe<ElementInvokedEvent>(() => log.Add($"{ElementInvokedEvent.elementId} {ElementInvokedEvent.inGameId}"));
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void LocksHoldBackWhatTheyShould()
    {
        var buttons = new Dictionary<string, Button>();
        ActionsBusElement Add(string name, string id, int inGameId, bool lockable = true)
        {
            // The count already includes the new button, so the four sit at -140, -30, 80 and 190,
            // and a click does not land on a neighbour.
            buttons[name] = game.OnCanvas(name).AddComponent<Button>();
            ((RectTransform)buttons[name].Transform).AnchoredPosition = new(0, buttons.Count * 110 - 250);
            return bus.Register(id, buttons[name], () => log.Add(name), lockable, inGameId);
        }

        Add("a", "shop", 0);
        Add("b", "link", 5);
        var chosen = Add("c", "link", 6);
        Add("d", "shop", 0, lockable: false);
        // The changes build on one another, as they are applied in turn to the same bus. The
        // second argument of SetLocked extends the lock to d, which is registered as not lockable:
        // with false d still acts, with true nothing does.
        var cases = new (Action Lock, string Acting)[]
        {
            (() => { }, "abcd"),
            (() => bus.SetLocked(true, false), "d"),
            (() => bus.LockAllBut(chosen), "cd"),
            (() => bus.SetLocked(true, true), ""),
            (() => bus.SetLocked(false, true), "abcd"),
            (() => bus.LockAllBut("link", 5), "bcd"),
            (bus.UnlockAll, "abcd"),
            (() => bus.LockAllBut("shop"), "ad"),
        };
        foreach (var (change, acting) in cases)
        {
            change();
            log.Clear();
            foreach (var name in buttons.Keys)
                game.Host.Click(name);
            Assert.Equal(acting, string.Concat(log.Where(line => line.Length == 1)));
            // A working button leaves two lines, its name and the event, and a locked one leaves
            // neither, so "cd" means 4.
            Assert.Equal(2 * acting.Length, log.Count);
        }
    }

    [Fact]
    public void AHandlerMayEndItsOwnButton()
    {
        ActionsBusElement? element = null;
        // The handler logs nothing itself, so "shop 3" is the event's line, and the second click
        // finds the element gone.
        element = bus.Register("shop", game.AddButton("a"), () => element!.Dispose(), true, 3);
        game.Host.Click("a");
        game.Host.Click("a");
        Assert.Equal(["shop 3"], log);
        Assert.Null(bus.GetElements("shop"));

        // The event is raised although the handler throws, and the exception ends up as a report.
        bus.CommonButton(game.AddButton("b"), () => throw new InvalidOperationException("broken"));
        game.Host.Click("b");
        Assert.Equal(["shop 3", "COMMON_BUTTON 0"], log);
        Assert.Equal([ExcMap.SAFE_INVOKE_ERROR], game.reports.Keys);
    }

    [Theory]
    [InlineData(false, false, "down up")]
    [InlineData(true, false, "up")]
    [InlineData(false, true, "down up")]
    public void AHeldButtonIsAlwaysReleased(bool locked, bool slips, string calls)
    {
        var button = game.OnCanvas("hold").AddComponent<HoldButton>();
        var element = bus.RegisterHoldButton("hold", button, () => log.Add("down"), () => log.Add("up"));
        bus.SetLocked(locked, false);
        game.Host.Input.Pointer(Clicks.Reachable("hold"));
        game.Host.Input.Button(0, true);
        game.Host.Step();
        if (slips)
            game.Host.Input.Pointer(default);
        else
            game.Host.Input.Button(0, false);
        game.Host.Step(2);
        // In the case that did not slip this is a second release, and it must not bring a second
        // "up". A lock holds back "down" but lets "up" through.
        game.Host.Input.Button(0, false);
        game.Host.Step(2);
        Assert.Equal(calls, string.Join(' ', log.Where(line => line != "hold 0")));

        element.Dispose();
        log.Clear();
        game.Host.Click("hold");
        Assert.Empty(log);
    }
}
