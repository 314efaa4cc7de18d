/*
 * Covers the normal life of a save: what is written, in which format and when, and how loading,
 * resetting, replacing and migrating the state work together. SavedGame holds the running game;
 * its Restart ends that game and starts another on the same files. Saves and loads are tasks that
 * progress while the host is stepped, so a test can start a load, act in the middle of it and only
 * then await it. SavesWhileEarning turns the automatic save into a number that can be compared.
 */
using ObrelEngine;
using ObrelEngine.Infrastructure;
using SaveSystem;
using SharedModel;

namespace Quarn.Client.Tests.Model.Save;

public sealed class SaveTests : IDisposable
{
    private readonly SavedGame game = new();

    public void Dispose() => game.Dispose();

    [Fact]
    public void EveryFieldOfEveryModelComesBackAfterTheWindowCloses()
    {
        game.Load().State.Do(records =>
        {
            // Counts on across all models, so numbered fields differ from each other and a swap
            // between two of them would show after the restart.
            var number = 0;
            foreach (var node in records.Data)
            {
                var typeId = ((AbstractSharedModel)Activator.CreateInstance(node.ModelType)!).TypeId;
                var message = game.State.Commands.SharedModelMessagePool.Get(SharedLogicTypesMap.GetMessageType(typeId), "key");
                // Inherited fields are left out: they are not data of the model, and manager is
                // set separately below because Write needs the records to write to.
                foreach (var field in message.GetType().GetFields().Where(field => field.DeclaringType == message.GetType()))
                    field.SetValue(message, ValueOf(field.FieldType, ++number));
                message.manager = records;
                message.Write();
            }
        });
        // A local function, so it reads the state of the moment: once before the restart and once
        // after it.
        string[] Records() => [.. game.State.Records.Data.Select(node => node.GetObjects().Single().ToString()!)];
        var before = Records();

        game.Restart();
        // Guards against a comparison of two empty or shortened lists.
        Assert.InRange(before.Length, 19, int.MaxValue);
        Assert.Equal(before, Records());
        Assert.Empty(game.State.Reports.All);
    }

    [Fact]
    public void TheFileKeepsItsFormat()
    {
        game.Load().Earn(120);
        Assert.True(game.Await(game.Saves.SaveDurably()));
        var text = File.ReadAllText(game.Current);
        Assert.StartsWith("""
            {
              "$type": "System.Collections.Generic.List`1[[SharedModel.SharedModelMessage, Zeltrove.infrastructure]], mscorlib",
              "$values": [
            """, text);
        Assert.Contains("""
                {
                  "$type": "SharedModel.MoneyUpdateMessage, Zeltrove.SharedModel",
                  "EntryId": 1,
                  "Value": 120,
                  "Virgin": false,
                  "Id": "1",
                  "Key": "1",
                  "Name": "SharedModelMessage"
                }
            """, text);
        // The older serializer must produce exactly the same text from the same data.
        Assert.Equal(text, new LegacySaveSerializer().Serialize(game.Saves.CollectData()));
    }

    [Fact]
    public void AChangedStateIsSavedEverySixSecondsOfTheTrueClockAndWhenFocusGoes()
    {
        game.Load();
        // Twelve seconds at one save per six make two. The jump of a day after this must neither
        // add a save nor hold one back.
        Assert.Equal(2, SavesWhileEarning(seconds: 12));
        TimeMachineDebug.Go(1, 0, 0, 0);
        Assert.Equal(1, SavesWhileEarning(seconds: 6));

        var clock = game.State.Commands.TimeManager;
        // The clock now stands an hour back. A wait for the old due time would last that hour, but
        // a save must come within two seconds.
        clock.SetTime(clock.TrueCurrentTimestamp - 3600);
        Assert.Equal(1, SavesWhileEarning(seconds: 2));

        game.Earn(1);
        game.Host.Input.Focus(false);
        game.Host.Step(3);
        Assert.Equal(game.Saves.GetSerializedData(), File.ReadAllText(game.Current));
    }

    [Fact]
    public void ASaveDuringTheLoadIsRefusedAndTheStateStaysDirty()
    {
        game.Load().Earn(5);
        game.Await(game.Saves.Save());
        // With the records emptied, the 5 checked at the end can only come from the file.
        game.State.Records.Clear();

        // This change makes the state dirty before the load starts. The save refused below must
        // not clear the flag, or the change would count as saved.
        game.State.Run(new ShopSharedLogic.IncrementIapIndexCommand());
        var loading = game.Saves.Load();
        game.Await(game.Saves.Save());
        Assert.Contains(EngineConsole.RecentLines(), line => line.Text == "Failed to save player data: Another process is running");
        game.Await(loading);
        Assert.Equal((5, true), (game.State.Money(1), game.Saves.DirtyFlag));
    }

    [Fact]
    public void CommandsAddedDuringALoadRunAfterItOnTheLoadedState()
    {
        game.Load().Earn(800);
        game.Await(game.Saves.Save());
        game.State.Records.Clear();
        void Earn(int amount) => game.State.Commands.Add(new MoneySharedLogic.AddMoneyCommand(1, amount, "test"));
        // The handler runs when the load brings in the money record, so its 20 are added from
        // inside the load.
        using var watch = game.State.Records.GetMap<MoneySharedModel>().ManageNowAndNew((_, _) => Earn(20));

        var loading = game.Saves.Load();
        Earn(1);
        game.Await(loading);

        // 800 loaded + 20 from the handler + 1 added during the load. Commands run on the state
        // before the load would be lost under the loaded 800.
        Assert.Equal(821, game.State.Money(1));
        Assert.Empty(game.State.Reports.All);
    }

    [Fact]
    public void TheAutoSaveWaitsQuietlyForALoad()
    {
        game.Earn(5);
        var loading = game.Saves.Load();
        game.Host.Step(1, 2f);
        game.Await(loading);
        // An explicit Save during a load logs a failure; the automatic one has to wait without a
        // warning.
        Assert.DoesNotContain(EngineConsole.RecentLines(), line => line.Kind == LogKind.Warning);
    }

    [Fact]
    public void TheStoreWaitsForAllHandlersOfTheLoadAndCannotSaveEarlier()
    {
        // Starts as true so that the test also fails if the handler never runs.
        var endedEarly = true;
        game.Saves.OnDataLoaded += () => endedEarly = game.Saves.WhenLoaded.IsCompleted;
        Assert.False(game.Await(game.Saves.SaveDurably()));
        _ = game.Saves.Load();
        Assert.False(game.Await(game.Saves.SaveDurably()));

        game.Await(game.Saves.WhenLoaded);
        Assert.False(endedEarly);
        Assert.True(game.Await(game.Saves.SaveDurably()));
    }

    [Fact]
    public void AShiftOfTimeSurvivesARestart()
    {
        game.Load();
        TimeMachineDebug.Go(1, 2, 0, 30);
        game.Restart();
        // 1 day, 2 hours and 30 seconds: 86,400 + 7,200 + 30 = 93,630.
        Assert.Equal(93_630, game.State.Now - game.State.Commands.TimeManager.TrueCurrentTimestamp);
    }

    [Fact]
    public void AResetPlayerDoesNotComeBack()
    {
        game.Load();
        // Eight seconds pass the six-second mark, so a file exists to be removed, and the two
        // seconds after it leave unsaved earnings that must not be written later.
        SavesWhileEarning(seconds: 8);
        var resetting = game.Saves.Reset();
        Assert.False(game.Await(game.Saves.SaveDurably()));
        game.Await(resetting);
        Assert.Empty(Directory.GetFiles(game.Folder));

        game.Restart();
        Assert.Equal(0, game.State.Money(1));
    }

    [Fact]
    public void AnotherPlayersStateReplacesThisOneOnlyWhenItIsWhole()
    {
        game.Load().Earn(5);
        var other = game.Saves.GetSerializedData();
        game.Earn(1);
        // A cut end, extra text, an unknown field, a missing Id, a list without its type, a bare
        // array, and the whole save wrapped in a JSON string. Each is refused entirely and
        // reported once.
        string[] broken =
        [
            other[..^5], other + "x", other.Replace("Virgin", "Vergin"), other.Replace("\"Id\": \"1\",", ""), """{"$values": [{}]}""", "[{}]",
            Newtonsoft.Json.JsonConvert.ToString(other),
        ];
        Assert.All(broken, text => Assert.False(game.Await(game.Saves.Overwrite(text))));
        Assert.Equal(broken.Length, game.State.Reports.All.Count);
        Assert.DoesNotContain("Virgin", game.State.Reports.All[^1].exc!.Message);
        Assert.True(game.Await(game.Saves.SaveDurably()));

        Assert.True(game.Await(game.Saves.Overwrite(other)));
        // Earned after the replacement and therefore dropped: the restart shows the other player's
        // 5, and the replaced balance of 6 remains in the previous copy.
        game.Earn(100);
        game.Restart();
        Assert.Equal(5, game.State.Money(1));
        Assert.Contains("\"Value\": 6", File.ReadAllText(game.Previous));
    }

    /// <summary>
    /// The step has version 1.3.0 and runs if the stored version is below it and the deploy has
    /// reached it: from 1.2.0 to 1.3.0 it runs, from 1.3.0 to 1.3.5 it does not. The deploy version
    /// is recorded in each case, even when it is the lower one.
    /// </summary>
    [Theory]
    [InlineData("1.2.0", "1.3.5", 1)]
    [InlineData("1.2.0", "1.3.0", 1)]
    [InlineData("1.3.0", "1.3.5", 0)]
    [InlineData("1.3.5", "1.2.0", 0)]
    public void AMigrationStepRunsWhenTheDeployPassesItsVersion(string stored, string deploy, int runs)
    {
        var state = game.Load().State;
        state.Run(new SharedModelBase.SetVersionsCommand(VersionUtil.StringToInt(stored), 0));
        state.Context.GetSharedObject<VersionModel>().deployVersion = deploy;
        MigrationSharedHelper.TryMigrate(new Context("Level", state.Context, null, new StepScanner()));
        Assert.Equal(runs, state.Money(1));
        Assert.Equal(VersionUtil.StringToInt(deploy), state.Records.GetNode<SharedUserModelSharedModel>().LastDeploy);
    }

    /// <summary>
    /// The string combines a date-like start, quotes and a non-ASCII letter, which a serializer
    /// could alter. Other types receive a boxed int, so a field that cannot take one makes SetValue
    /// throw and needs a case of its own here.
    /// </summary>
    private static object ValueOf(Type type, int number) =>
        type == typeof(string) ? $"2026-01-01T00:00:00 \"ü\" {number}"
        : type == typeof(bool?) ? true
        : type == typeof(long?) ? long.MinValue + number
        : (object)number;

    /// <summary>
    /// Each frame earns 1 and so makes the state dirty; if it is clean after the step, a save
    /// happened in that frame. One second is 60 frames.
    /// </summary>
    private int SavesWhileEarning(int seconds) => Enumerable.Range(0, seconds * 60).Count(_ =>
    {
        game.Earn(1);
        game.Host.Step();
        return !game.Saves.DirtyFlag;
    });

    private sealed class StepScanner : ObrelEngine.Utils.IAssemblyScanner
    {
        public bool Enabled => true;

        public bool TrySetEditorNextCall(bool enabled) => false;

        public Dictionary<string, Type> GetAllTypesWithAttribute<T>() where T : Attribute => [];

        /// <summary>
        /// Offers GiftStep whatever T is, so the migration finds this one step and none from the
        /// game.
        /// </summary>
        public Dictionary<string, Type> GetTypesMapByNameSafe<T>() => new() { ["gift"] = typeof(GiftStep) };

        public void GetMethodsWithAttribute<T>(ObrelEngine.Utils.ScannerArgs args) where T : Attribute
        {
        }
    }

    private sealed class GiftStep : IMigrationLogic
    {
        public string Version => "1.3.0";

        /// <summary>
        /// Adds 1 to money 1 per run, which lets the test read the number of runs from the balance.
        /// </summary>
        public void Migrate(Context context) =>
            context.GetSharedObject<ISharedCommandsManager>().Add(new MoneySharedLogic.AddMoneyCommand(1, 1, "test"));
    }
}
