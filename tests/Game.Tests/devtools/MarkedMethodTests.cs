/*
 * Runs the commands of the debug menu one by one in a booted game and compares the effect with a
 * table of expectations keyed by caption. The test stores the caption, opens the menu, makes sure
 * no command lacks a check, and hands itself to the check, whose helpers read the caption back to
 * know what to press. Most checks name a condition that has to be false before the press and true
 * some frames after it. A local server and recorded SDKs are put in place at each start of the
 * game.
 */
using System.Numerics;
using Clickhouse;
using ContentSettingsModule;
using ObrelEngine;
using ObrelEngine.Infrastructure;
using ObrelEngine.Utils;
using Quarn.Game.Tests.Analytics;
using QuarnGameBase;
using QuarnGameContent;
using QuarnGameUI;
using SharedModel;
using Statistics;
using UIActionsBusModule;
using Uimodule;
using UIModule;
using static Quarn.Game.Tests.Playthrough;

namespace Quarn.Game.Tests.Devtools;

/// <summary>Presses every command of the debug menu at the start window of the real game, and looks at what it has done.</summary>
public sealed class MarkedMethodTests : IDisposable
{
    /// <summary>
    /// Served to the game as the text "LocalPatch". The LoadLocalPatch check expects its 9 to end
    /// up in AutoSaveInterval.
    /// </summary>
    private const string Patch = """{"settings": {"1": {"value": "9"}}}""";

    /// <summary>By caption. Each runs with the menu open.</summary>
    private static readonly Dictionary<string, Action<MarkedMethodTests>> Checks = new()
    {
        ["BonusPlayerModelUtils.AddBonus"] = t => t.Pays(400, ("bonusId", 2), ("amount", 1)),
        ["QuarnMoneyManager.AddMoneyWithId"] = t => t.Pays(25, ("id", Coins), ("value", 25)),
        ["MoneyDebug.AddMoney"] = t => t.Pays(35, ("type", Coins), ("amount", 35)),
        ["Report files memory"] = t => t.Logs("mb\n"),
        ["VersionUtil.PickNewTest"] = t => t.Logs("]: 1.10.0", ("a", "1.9.0"), ("b", "1.10.0")),
        ["ReliableFloat.TestParse"] = t => t.Logs("]: -2.5", ("source", "-2.5")),
        ["FilesManager.ExistLocally"] = t => t.ReportsOnlyAnEmpty("fileUrl", "some/file"),
        ["VersionUtil.StringToBundleCode"] = t => t.ReportsOnlyAnEmpty("version", "1.2.3.4"),
        ["ClickhouseManager.SwitchClickhouseLogs"] = t => t.Makes(() => ClickhouseDeveloperSettings.log),
        ["SetDidController.UpdateDid"] = t => t.Makes(() => !string.IsNullOrEmpty(t.Game.Service<SharedModelManager>().GetNode<UserSharedModel>().OverridenDid)),
        ["FirebaseStatistics.SendEventDebug"] = t => t.Makes(() => t.sdk.Analytics.Exists(sent => sent.Name == "probe"), ("json", """{"name": "probe"}""")),
        ["UIManager.UpdateHudDebug"] = t => t.Makes(() => HudStateChanged.current == 43, ("hudStateId", 43), ("layer", 0)),
        ["Setting"] = t => t.Makes(() => SettingsItem.keysMap!["AutoSaveInterval"].Value == "12", ("id", "AutoSaveInterval"), ("value", 12)),
        ["FXManager.PlayDebug"] = t => t.Makes(() => Scenes.FindFirst<ParticleSystem>() is not null, ("fxId", 1)),
        ["HapticController.PlayTestVibration"] = t => t.Makes(() => t.Game.Host.Rumbles.Contains((1, 0.45f)), ("presetNumber", 3)),
        ["LocalDeployUtils.SetLocalDeployVersion"] = t => t.Makes(() => Preferences.GetString(LocalDeployUtils.LOCAL_DEPLOY_VERSION) == "1.2.3", ("version", "1.2.3")),
        ["LocalData.ClearLocalDataDebug"] = t => t.Makes(() => !LocalData.HasValue<bool>("GDPRAccepted")),
        ["EngineEventController.ToggleIsPlaying"] = t => t.Makes(() => !t.Game.Service<EngineEventController>().IsPlaying),
        ["TimeMachineDebug.Go"] = t => t.Makes(() => t.TimeOffset == 93_784, ("days", 1), ("hours", 2), ("minutes", 3), ("seconds", 4)),
        ["TimeManagerWithOffset.SetTimeOffset"] = t => t.Makes(() => t.TimeOffset == -60, ("timeOffset", -60)),
        ["ScenePatchUtils.ApplyPatchString"] = t =>
            t.Makes(() => t.Game.Pit.SceneObject.Name == "Patched", ("source", $$"""{"{{t.Game.Level}}": {"PlayerQuarn": {"Name": "Patched"} } }""")),
        ["LoadLocalPatchTask.LoadLocalPatch"] = t =>
        {
            // Moves the setting away from 9, so that Makes finds its condition false and the 9 can
            // only come from the command.
            SettingsItem.keysMap!["AutoSaveInterval"].Value = "1";
            t.Makes(() => SettingsItem.keysMap["AutoSaveInterval"].Value == "9");
        },
        ["LogReporterController.Report"] = t =>
        {
            // Sends the upload to the test's own server. Only a form field with a file name counts
            // below, so other requests there do not satisfy the check.
            ProjectConfigs.Get<ServerConfig>()!.GetData()!.contentURL = t.server.Address;
            t.Makes(() => t.server.Requests.Any(request => request.Form().Exists(field => field.FileName is not null)));
        },
        ["WindowsManager.OpenWindowDebug"] = t =>
        {
            // The value true makes the tester press the toggle "force" instead of typing into it.
            t.Run(("id", QuarnGameUiWindows.QuarnSettings), ("force", true));
            t.tester.Press("debug");
            t.Game.WaitFor("Close");
        },
        ["UnloadUnusedAssets"] = t =>
        {
            var collections = GC.CollectionCount(2);
            t.Makes(() => GC.CollectionCount(2) > collections);
            t.CloseAndSteer();
        },
        ["QuarnLevelsProvider.LoadQuarnLevel"] = t =>
        {
            // Both are read before the command, because Game.Pit and Game.Level give the current
            // ones. The old pit has to be gone and a new one present.
            var pit = t.Game.Pit;
            var level = t.Game.Level;
            t.Makes(() => !pit.Exists() && t.Game.Pit.Exists() && t.Game.Level != level, ("levelNumber", 1));
            t.CloseAndSteer();
        },
        ["RuntimeHierarchyController.Toggle"] = t =>
        {
            // The first pass switches the hierarchy on, the second off. It is looked for with the
            // menu closed, and the last press opens the menu again for the next pass.
            foreach (var shows in (bool[])[true, false])
            {
                t.Run();
                Assert.False(t.tester.Sees("MainUI"));
                t.tester.Press("debug");
                Assert.Equal(shows, t.tester.Sees("MainUI"));
                t.tester.Press("debug");
            }
        },
        ["Kill Debug Panel"] = t =>
        {
            // The bus must be unlocked too, otherwise the game would stay blocked with no menu
            // left to close.
            t.Run();
            Assert.False(t.tester.Sees("debug") || t.tester.Sees("Refresh") || t.Game.Service<ActionsBusController>().Locked);
            t.Game.Click("Play");
        },
        ["SaveSystemController.ResetDebug"] = t =>
        {
            // Gives the reset something to wipe: the balance has to be 0 after the restart.
            t.AddCoins(10);
            t.Game.Wait(6);
            t.Run();
            t.tester.AwaitRestart();
            Assert.Equal(0, t.Game.Money(Coins));
            t.tester.Open();
            t.CloseAndSteer();
        },
        ["StartingCharacters.Create"] = t => t.Makes(() => Tester.HasLogged("Starting character created!"), ("title", "Probe")),
        ["StartingCharacters.Load"] = t =>
        {
            // The character is saved with 10 coins, and 5 more make 15. Only a load that replaces
            // the balance gives 10 again.
            t.AddCoins(10);
            t.tester.Run("StartingCharacters.Create");
            // Waits until the creation is through, so that the next five coins cannot get into the
            // save.
            t.tester.ListCharacters(1);
            t.AddCoins(5);
            t.Run();
            t.tester.AwaitRestart();
            Assert.Equal(10, t.Game.Money(Coins));
        },
    };

    private readonly AdminServer server = new();
    private readonly RecordingSdks sdk = new();
    private readonly Tester tester;
    private string caption = "";

    public MarkedMethodTests()
    {
        sdk.EndDependencyCheck(DependencyStatus.Available);
        // Copies the texts before adding one, so the options shared with other tests stay as they
        // are.
        var texts = new Dictionary<string, string>(AdminServer.Options.Texts!) { ["LocalPatch"] = Patch };
        tester = new Tester(AdminServer.Options with { Texts = texts }, () =>
        {
            // A restart resets statics, so the address and the recorder have to be set again at
            // each start.
            server.Connect();
            OutsideSdks.Analytics = sdk;
        });
    }

    /// <summary>
    /// One test case for each key of the table, so a new entry is run without further work.
    /// </summary>
    public static TheoryData<string> Captions => [.. Checks.Keys];

    private Playthrough Game => tester.Game;

    private TimeManagerWithOffset Clock => Game.Service<TimeManagerWithOffset>();

    /// <summary>
    /// In seconds. The Go check types 1 day, 2 hours, 3 minutes and 4 seconds: 86,400 + 7,200 + 180
    /// + 4 = 93,784.
    /// </summary>
    private int TimeOffset => Clock.CurrentTimestamp - Clock.TrueCurrentTimestamp;

    public void Dispose()
    {
        tester.Dispose();
        server.Dispose();
    }

    [Theory]
    [MemberData(nameof(Captions))]
    public void ACommandDoesItsWork(string command)
    {
        // Has to come before the check, since Run takes the command from this field.
        caption = command;
        tester.ReachStartWindow();
        tester.Open();
        // A newly marked method without an entry in Checks fails here, in every case of the
        // theory.
        Assert.Empty(Tester.Menu!.Caller!.methods.Select(method => method.guiName).Except(Checks.Keys));

        Checks[command](this);

        Assert.Empty(tester.Reports);
        // A command may have removed the menu itself. Then there is no failure to read, and this
        // passes.
        Assert.Null(Tester.Menu?.LastFailure);
    }

    private void Run(params (string, object)[] arguments) => tester.Run(caption, arguments);

    /// <summary>
    /// The first assertion proves that the condition does not hold already, so a pass means the
    /// command brought it about. The wait afterwards leaves room for work that ends some frames
    /// later.
    /// </summary>
    private void Makes(Func<bool> isDone, params (string, object)[] arguments)
    {
        Assert.False(isDone());
        Run(arguments);
        tester.AwaitServer(isDone);
    }

    /// <summary>
    /// Compares the whole balance, not the gain, so it counts on a start with no coins: adding 35
    /// has to give exactly 35.
    /// </summary>
    private void Pays(int coins, params (string, object)[] arguments) => Makes(() => Game.Money(Coins) == coins, arguments);

    /// <summary>
    /// The text must not have been logged earlier in the run, or Makes fails before the press.
    /// Hence fragments as special as "]: -2.5".
    /// </summary>
    private void Logs(string text, params (string, object)[] arguments) => Makes(() => Tester.HasLogged(text), arguments);

    /// <summary>
    /// Tries the command with a sound argument, then with an empty one, which has to give exactly
    /// one report. The list is cleared because the test ends by asserting that it is empty.
    /// </summary>
    private void ReportsOnlyAnEmpty(string argument, string sound)
    {
        Run((argument, sound));
        Assert.Empty(tester.Reports);
        Run((argument, ""));
        Assert.Single(tester.Reports);
        tester.Reports.Clear();
    }

    private void AddCoins(int coins) => Game.Service<QuarnMoneyManager>().AddMoneyWithId(Coins, coins);

    /// <summary>
    /// Shows that the game can still be played after a command that reloads or unloads things: the
    /// pit has to reach a place one unit along X.
    /// </summary>
    private void CloseAndSteer()
    {
        tester.Press("debug");
        Game.Click("Play");
        Game.Wait(0.5f);
        Game.Do(Game.Player.SteerTo(Game.PitPlace + Vector2.UnitX));
    }
}
