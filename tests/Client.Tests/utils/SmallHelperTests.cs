/*
 * Covers small helpers of the client that need little setup: events, disposal, maps, preferences,
 * labels, logging and fabric lookup. One headless host is started for each test and disposed after
 * it; it supplies the frames, the preferences and the version text. The nested types at the end
 * are minimal doubles that count calls or answer a single lookup.
 */
using ObrelEngine.Infrastructure;
using ObrelEngine.Utils;
using Pordex.Serialization;
using Quarn.Client.Tests.Ui;
using SharedCommand;
using UniversalGameStatistics;

namespace Quarn.Client.Tests.Utils;

public sealed class SmallHelperTests : IDisposable
{
    /// <summary>
    /// The version text ends in a line break, as a text file would, so the label test also shows
    /// that it is trimmed.
    /// </summary>
    private readonly HeadlessHost host = new(new HostOptions
    {
        GameAssemblies = [typeof(Context).Assembly],
        Texts = new Dictionary<string, string> { ["version"] = "0.1.22.3\n" },
    });

    public void Dispose() => host.Dispose();

    [Fact]
    public void EachEventsManagerHasItsOwnSubscribers()
    {
        using EventsManager first = new(), second = new();
        var calls = 0;
        // The delegate is kept in a variable so that the same one is subscribed and later removed.
        Action count = () => calls++;
        first.Subscribe<Ping>(count);
        second.Invoke<Ping>();
        first.Invoke<Ping>();
        first.Unsubscribe<Ping>(count);
        first.Invoke<Ping>();
        // Only the middle call counts: the one before it goes to the other manager, and the one
        // after it comes when the subscription has ended.
        Assert.Equal(1, calls);
    }

    [Fact]
    public void ADisposableSceneObjectMayBeDisposedTwice()
    {
        var owned = new SceneObject("Owned");
        var owner = new DisposableSceneObject(owned);
        owner.Dispose();
        // The object is checked after a full frame, so the test does not demand that it vanishes
        // within Dispose.
        host.Step();
        Assert.False(owned.Exists());
        // The second call meets an object that is already gone and must not throw.
        owner.Dispose();
    }

    [Fact]
    public void AListMapDropsItsEmptyListsAndLayers()
    {
        using var map = new CachedStringListMap<int>();
        map.Add(1, "a", 5);
        map.Add(2, "a", 6);
        // This takes the last value of layer 1, so the key's list and then the layer itself must
        // go, leaving 6 as the only value listed.
        map.TryRemove(1, "a", 5);
        Assert.False(map.TryGetLayer(1, out _));
        Assert.Equal(6.Yield(), map);
    }

    [Theory]
    [InlineData("a.b.c", "a--b.c", "a.b.")]
    [InlineData("abc", "abc", "ab")]
    [InlineData("", "", "")]
    public void OnlyTheFirstMatchIsReplacedAndOnlyTheLastSymbolRemoved(string text, string replaced, string shortened) =>
        Assert.Equal((replaced, shortened), (text.ReplaceFirst(".", "--"), text.RemoveLastSymbol()));

    /// <summary>
    /// Null is stored by having no key, so GetInt falls back to 0. False is stored as 2, which
    /// keeps it apart from "never set", and GetBool is true for 1 only.
    /// </summary>
    [Theory]
    [InlineData(true, 1)]
    [InlineData(false, 2)]
    [InlineData(null, 0)]
    public void AToggleKeepsItsThreeStatesInThePreferences(bool? state, int stored)
    {
        var toggle = new PlayerPrefsToggle("toggle");
        // A different state is written first, so that the next call has to overwrite or delete
        // something.
        toggle.Set(state != true);
        toggle.Set(state);
        // A new toggle has no remembered state and must read the stored one.
        Assert.Equal(state, new PlayerPrefsToggle("toggle").nullableValue);

        var prefs = new RuntimePlayerPrefs();
        Assert.Equal((state != null, stored, state == true), (prefs.HasKey("toggle"), prefs.GetInt("toggle"), prefs.GetBool("toggle")));
    }

    [Fact]
    public void TheVersionLabelShowsThreeParts()
    {
        var label = SceneObject.Create<RectTransform>("Version").AddComponent<Label>();
        _ = new GameSettingsCommon.BuildVersionLabel(label);
        Assert.Equal("01.22.3", label.Text);
    }

    [Fact]
    public void ACachedErrorRowKeepsItsColumns()
    {
        // The numbers all differ, so two swapped columns would be noticed.
        var entry = new ExceptionsModule.CachedExceptionsEntry { title = "title", description = "text", id = 1, view_mode = 2, for_stat = 3 }.ToEntry();
        Assert.Equal(("title", "text", 1, 2, 3), (entry.Title, entry.Description, entry.Id, entry.ViewMode, entry.ForStat));
    }

    [Fact]
    public void AFrameRateCounterForgetsItsSamplesOnReset()
    {
        var counter = new FpsCounterUtil(1) { stat = new FpsStat { Current = 60, Average = 59.5f, Min = 30, Max = 61 } };
        Assert.Equal("cur:60 avg:59.5 min:30 max:61", counter.stat.ToString());
        counter.Reset();
        Assert.Equal(default, counter.stat);
    }

    [Fact]
    public void AFabricIsFoundByItsKeyAndNotTakenForACommandFabric()
    {
        using var context = new Context("Fabrics", null, null, new Fabrics());
        var getter = new SharedFabricGetter(context);
        Assert.True(getter.TryGetFabric("plain", out _));
        // The scanner below knows types for ISharedFabric only, so a search for command fabrics
        // gets an empty map.
        Assert.False(getter.TryGetCommandFabric("plain", out _));
        Assert.False(getter.TryGetFabric("other", out _));
    }

    [Fact]
    public void AProductThatIsNotLoadedCannotBeBought() =>
        new Purchasing.StubProductHolder("gems", "$1", 1, "Gems").Purchase((_, _) => Assert.Fail("The purchase was started."), "event");

    [Fact]
    public void TheCrashReportersSinkComesFromItsHook()
    {
        var sink = new CountingTarget();
        Log.Dispose();
        // The hook must be set before InitTargets, which asks it for the sink.
        Log.GetCrashlyticsLogTarget = () => sink;
        Log.InitTargets([LogTargetType.CrashlyticsLog]);
        // Lines written during the setup are left out by comparing with this count.
        var before = sink.Lines;
        Log.Error("line");
        Assert.Equal(before + 1, sink.Lines);
    }

    private sealed class Ping : GlobalEvent;

    private sealed class CountingTarget : LogTarget
    {
        public int Lines { get; private set; }

        public override void AddMessage(IMessageContainer record) => Lines++;
    }

    private sealed class PlainFabric : ISharedFabric
    {
        public string Key => "plain";

        /// <summary>
        /// Finding a fabric must not need its serializer; a lookup that asked for it would fail
        /// here.
        /// </summary>
        public ISerializer GetSerializer() => throw new NotSupportedException();
    }

    private sealed class Fabrics : FixedScanner
    {
        public override Dictionary<string, Type> GetTypesMapByNameSafe<T>() =>
            typeof(T) == typeof(ISharedFabric) ? new() { ["plain"] = typeof(PlainFabric) } : [];
    }
}
