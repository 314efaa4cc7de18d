using UIModule;
using Uimodule;

namespace Quarn.Client.Tests.Interface;

public sealed class WindowTests : IDisposable
{
    private static readonly List<string> Log = [];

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
            ["windows"] = Enumerable.Range(1, 5).Select(id => new Dictionary<string, object>
            {
                ["id"] = id,
                ["add_to_queue"] = id == 1 ? 1 : 0,
                ["full_screen"] = id == 3 ? 1 : 0,
            }).ToList(),
        });
        camera = new SceneObject("Camera").AddComponent<Camera>();
        camera.IsMain = true;
        manager = game.Context.shared.Add<WindowsManager>();
        Log.Clear();
    }

    public void Dispose() => game.Dispose();

    /// <summary>A digit opens a window by force, one in brackets waits, "x" closes the window, "0" everything.</summary>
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

        Assert.Equal(current, GlobalWindowsEvent.currentWindow);
        Assert.Equal(shown, string.Join(' ', Log));
        Assert.NotEqual(0, camera.CullingMask);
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

        GlobalWindowRequestEvent.windowId = 3;
        game.Context.events.Invoke<GlobalWindowRequestEvent>();
        game.Context.Dispose();
        Assert.Equal(["+3", "-3", "+3", "-3"], Log);
        Assert.Null(Scenes.FindFirst<WindowHierarchy>(includeInactive: true));
    }

    public sealed class WindowHierarchy : UIBaseHierarchy
    {
        [Stored] public Button close = null!;
    }

    public sealed class MissingHierarchy : UIBaseHierarchy;

    private class Window : UIWindow<WindowHierarchy>
    {
        private string Number => GetType().Name[^1..];

        protected override void OnInstantiate() => AddCloseButton(hierarchy_.close, false);

        protected override void OnEnable() => Log.Add("+" + Number);

        protected override void OnDisable() => Log.Add("-" + Number);
    }

    private sealed class Window1 : Window;

    private sealed class Window2 : Window;

    private sealed class Window3 : Window;

    private sealed class Window4 : UIWindow<MissingHierarchy>;

    private sealed class Windows : FixedScanner
    {
        public override Dictionary<string, Type> GetTypesMapByNameSafe<T>() =>
            new() { ["1"] = typeof(Window1), ["2"] = typeof(Window2), ["3"] = typeof(Window3), ["4"] = typeof(Window4) };
    }
}
