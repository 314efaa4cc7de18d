/*
 * Puts WindowsManager through short strings of steps and checks which window is current, in what
 * order windows were shown and hidden, which HUD state holds and whether the camera draws the
 * level. The constructor loads the data of five windows that differ in one trait each, then adds
 * the manager. The nested Window classes write "+n" when shown and "-n" when hidden to the static
 * Log. They also call the static hooks onMade and onHidden, through which a test makes a second
 * change in the middle of the first.
 */
using UIModule;
using Uimodule;

namespace Quarn.Client.Tests.Ui;

public sealed class WindowTests : IDisposable
{
    /// <summary>
    /// Lies outside the window ids 1 to 5, which also serve as their HUD states, so a 9 shows that
    /// the HUD went back to the level.
    /// </summary>
    private const int LevelHud = 9;
    /// <summary>
    /// Static because the manager makes the windows itself and a test cannot hand them anything.
    /// xUnit runs the cases of one class one after another, so they can share this as long as the
    /// constructor clears it.
    /// </summary>
    private static readonly List<string> Log = [];
    private static Action? onMade, onHidden;

    // 1 returns when it was covered, 2 does not, 3 fills the screen, 4 has no template, 5 no class.
    private readonly InterfaceGame game = new(
        resources =>
        {
            var template = InterfaceGame.Element("Window");
            template.AddComponent<WindowHierarchy>().close = InterfaceGame.Element("Close", template.Transform).AddComponent<Button>();
            resources.AddTemplate("Window.template", template);
        },
        new Windows());
    private readonly WindowsManager manager;
    private readonly Camera camera;

    public WindowTests()
    {
        game.content.Load(new()
        {
            ["hud_state"] = Enumerable.Range(1, 5).Select(id => new Dictionary<string, object> { ["id"] = id }).ToList(),
            ["windows"] = Enumerable.Range(1, 5).Select(id => new Dictionary<string, object>
            {
                ["id"] = id,
                ["add_to_queue"] = id == 1 ? 1 : 0,
                ["full_screen"] = id == 3 ? 1 : 0,
                ["hud_state"] = id,
            }).ToList(),
        });
        camera = new SceneObject("Camera").AddComponent<Camera>();
        camera.IsMain = true;
        // Sets the state that the HUD must return to when no window is left.
        game.Context.GetSharedObject<UIManager>().UpdateHud(LevelHud, HudLayer.ByGameMode);
        manager = game.Context.shared.Add<WindowsManager>();
        Log.Clear();
        onMade = onHidden = null;
    }

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData("1", 1, "+1")]
    [InlineData("12x", 1, "+1 -1 +2 -2 +1")]
    [InlineData("21x", 0, "+2 -2 +1 -1")]
    [InlineData("1(2)x", 2, "+1 -1 +2")]
    [InlineData("11", 1, "+1 -1 +1")]
    [InlineData("12(3)1x", 0, "+1 -1 +2 -2 +1 -1")]
    [InlineData("120", 0, "+1 -1 +2 -2")]
    [InlineData("14", 1, "+1 -1 +1")]
    [InlineData("2(4)(9)(1)xx", 0, "+2 -2 +1 -1")]
    [InlineData("1(9)x", 0, "+1 -1")]
    [InlineData("5x", 0, "")]
    public void OneWindowIsShownAndOthersWait(string steps, int current, string shown)
    {
        // In "12x" window 2 covers 1, which returns once 2 is closed; in "21x" window 2 does not
        // return. "1(2)x" keeps 2 waiting until 1 closes. Window 4 cannot be made, so "14" brings
        // 1 back, and 4 and the unknown 9 are skipped in a queue. In "12(3)1x" the forced 1 was
        // already waiting, and after it closes neither a second 1 nor the 3 appears.
        Do(steps);
        Assert.Equal(current, GlobalWindowsEvent.currentWindow);
        Assert.Equal(shown, string.Join(' ', Log));
        Assert.NotEqual(0, camera.CullingMask);
    }

    /// <param name="during">What makes the second change while the first is on its way: the window that is hidden or made, the HUD state or the event.</param>
    [Theory]
    [InlineData("hiding", "13", "2", 2, "+1 -1 +2")]
    [InlineData("hiding", "1x", "3", 3, "+1 -1 +3")]
    [InlineData("hiding", "13", "0", 0, "+1 -1")]
    [InlineData("hiding", "31", "2x", 1, "+3 -3 +2 -2 +1")]
    [InlineData("HUD", "13", "2", 2, "+1 -1 +2")]
    [InlineData("event", "13", "2", 2, "+1 -1 +2")]
    [InlineData("event", "1x", "3", 3, "+1 -1 +3")]
    [InlineData("event", "2(1)1", "x", 0, "+2 -2")]
    [InlineData("event", "2(1)1x", "(3)", 3, "+2 -2 +1 -1 +3")]
    [InlineData("making", "13", "2", 2, "+1 -1 +2")]
    [InlineData("making", "23", "x", 0, "+2 -2")]
    public void TheLastOfTwoChangesDecidesWindowHudAndLevel(string during, string steps, string then, int current, string shown)
    {
        void ChangeOnce()
        {
            var rest = then;
            // Must be cleared before Do, since the steps set off the same hook or event again and
            // would otherwise repeat without end.
            then = "";
            Do(rest);
        }

        // The first step runs before the hook is in place, so the second change can only cut into
        // the steps that follow.
        Do(steps[..1]);
        if (during == "hiding")
            onHidden = ChangeOnce;
        else if (during == "making")
            onMade = ChangeOnce;
        else if (during == "HUD")
            game.Context.events.Subscribe<HudStateChanged>(ChangeOnce);
        else
            game.Context.events.Subscribe<GlobalWindowsEvent>(ChangeOnce);
        // For "13" with "2" while hiding: opening 3 hides 1, whose hook opens 2. The later request
        // wins and 3 is never shown, so the log reads "+1 -1 +2".
        Do(steps[1..]);
        Assert.Equal((current, current == 0 ? LevelHud : current), (GlobalWindowsEvent.currentWindow, HudStateChanged.current));
        Assert.Equal(current == 3, camera.CullingMask == 0);
        Assert.Equal(shown, string.Join(' ', Log));
        // A window that was made but then overtaken must not stay behind in the scene.
        Assert.Equal(current != 0, Scenes.FindFirst<WindowHierarchy>() is not null);
    }

    [Theory]
    [InlineData("31", 1, "+3 -3 +1")]
    [InlineData("3x", 0, "+3 -3")]
    [InlineData("3(2)0", 0, "+3 -3")]
    public void AWindowThatThrowsWhileItIsHiddenGivesWayAllTheSame(string steps, int current, string shown)
    {
        // The log has its "-3" by then, because OnDisable writes it before calling the hook. One
        // window is hidden in each case, hence the single report.
        onHidden = () => throw new NotSupportedException();
        Do(steps);
        Assert.Equal((current, current == 0 ? LevelHud : current), (GlobalWindowsEvent.currentWindow, HudStateChanged.current));
        Assert.NotEqual(0, camera.CullingMask);
        Assert.Equal(shown, string.Join(' ', Log));
        Assert.Equal([ExcMap.SAFE_INVOKE_ERROR], game.reports.Keys);
    }

    [Fact]
    public void AFullScreenWindowHidesTheLevelUntilItsButtonClosesIt()
    {
        manager.OpenWindow(3, true);
        Assert.Equal(0, camera.CullingMask);
        game.Host.Step();
        game.Host.Click("Close");
        Assert.NotEqual(0, camera.CullingMask);
        Assert.Equal(["+3", "-3"], Log);

        // The event carries no data of its own, so the id has to be in the static field before
        // Invoke.
        GlobalWindowRequestEvent.windowId = 3;
        game.Context.events.Invoke<GlobalWindowRequestEvent>();
        game.Context.Dispose();
        Assert.Equal(["+3", "-3", "+3", "-3"], Log);
        // Disposing the context hides the open window and also destroys it; inactive objects are
        // searched so that one merely switched off would be found.
        Assert.Null(Scenes.FindFirst<WindowHierarchy>(includeInactive: true));
    }

    /// <summary>A digit opens a window by force, one in brackets waits, "x" closes the window, "0" everything.</summary>
    private void Do(string steps)
    {
        // A bracket takes the digit after it by moving i on, and the closing one falls through all
        // branches. Ids are single digits, and a bare 0 is kept for closing everything.
        for (var i = 0; i < steps.Length; i++)
        {
            if (steps[i] == '(')
                manager.OpenWindow(steps[++i] - '0', false);
            else if (steps[i] == 'x')
                manager.CloseWindow();
            else if (steps[i] == '0')
                manager.CloseAll();
            else if (steps[i] != ')')
                manager.OpenWindow(steps[i] - '0', true);
        }
    }

    public sealed class WindowHierarchy : UIBaseHierarchy
    {
        [Stored] public Button close = null!;
    }

    public sealed class MissingHierarchy : UIBaseHierarchy;

    private class Window : UIWindow<WindowHierarchy>
    {
        /// <summary>
        /// The last character of the type name, so Window3 logs "3"; a new subclass must end in its
        /// digit.
        /// </summary>
        private string Number => GetType().Name[^1..];

        protected override void OnInstantiate()
        {
            AddCloseButton(hierarchy_.close, false);
            // Runs when the window is made but not yet shown, so a change made here can overtake
            // it before any "+" is logged.
            onMade?.Invoke();
        }

        protected override void OnEnable() => Log.Add("+" + Number);

        protected override void OnDisable()
        {
            Log.Add("-" + Number);
            onHidden?.Invoke();
        }
    }

    private sealed class Window1 : Window;

    private sealed class Window2 : Window;

    private sealed class Window3 : Window;

    private sealed class Window4 : UIWindow<MissingHierarchy>;

    private sealed class Windows : FixedScanner
    {
        /// <summary>
        /// Maps ids to classes. The missing "5" is the window that has data but no class.
        /// </summary>
        public override Dictionary<string, Type> GetTypesMapByNameSafe<T>() =>
            new() { ["1"] = typeof(Window1), ["2"] = typeof(Window2), ["3"] = typeof(Window3), ["4"] = typeof(Window4) };
    }
}
