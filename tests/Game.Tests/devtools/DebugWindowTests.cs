/*
 * Works the debug menu on top of the real game and checks both sides: the menu does its job, and
 * the game neither gets the menu's input nor suffers from its commands. A Tester owns the running
 * game and presses buttons by caption; "debug" opens and closes the menu. Tests that call Start
 * begin at the start window with the menu open, and share one data folder if they start twice. The
 * others build a Tester directly, because they need an earlier moment, other options or a prepared
 * file.
 */
using System.Numerics;
using ObjectsInteractionsModule;
using ObrelEngine.Utils;
using QuarnGameUI;
using SaveSystem;
using StartingCharacters;
using UIActionsBusModule;
using static Quarn.Game.Tests.Playthrough;

namespace Quarn.Game.Tests.Devtools;

/// <summary>The debug menu as a part of the real game.</summary>
public sealed class DebugWindowTests : IDisposable
{
    private const string AddMoney = "QuarnMoneyManager.AddMoneyWithId";

    /// <summary>
    /// Made anew for each test and deleted in Dispose. By then the testers declared with using are
    /// closed, so no game is still writing there.
    /// </summary>
    private readonly string data = Directory.CreateTempSubdirectory("quarn-menu-").FullName;

    public void Dispose() => Directory.Delete(data, recursive: true);

    [Fact]
    public void TheOpenMenuKeepsKeysAndStickFromTheGame()
    {
        using var tester = Start();
        var game = tester.Game;
        Assert.Null(Scenes.Find("MainUI"));
        Assert.True(game.Service<ActionsBusController>().hardLock.Value);
        // Return could press a button of the window behind the menu, so the window must still be
        // the start window afterwards.
        game.Do(game.Player.Hold([KeyCode.Return], 0.1f));
        game.Wait(0.5f);
        Assert.Equal(QuarnGameUiWindows.StartWindow, game.Window);

        tester.Press("debug");
        game.Click("Play");
        game.Wait(0.5f);
        // The place is noted before the menu opens again. Neither the stick nor W and D, typed
        // into the filter or held, may move the pit from it.
        var place = game.PitPlace;
        tester.Press("debug");
        game.Do(game.Player.Tilt(Vector2.UnitX, 0.5f));
        tester.Type("filter", "wd");
        game.Do(game.Player.Hold([KeyCode.W, KeyCode.D], 0.5f));
        Assert.Equal(place, game.PitPlace);

        tester.Press("debug");
        // The counterpart to the check above: with the menu closed the same key does move the pit,
        // so standing still was the menu's doing.
        game.Do(game.Player.Hold([KeyCode.D], 0.5f));
        Assert.True(game.PitPlace.X > place.X + 0.5f);
        game.Click("Settings");
        game.WaitFor("Close");
        Assert.Empty(GameRun.Errors());
    }

    [Fact]
    public void EnterDoesNotAcceptTheTermsBehindTheMenu()
    {
        using var tester = new Tester();
        var game = tester.Game;
        game.WaitFor("Accept");
        tester.Open();
        PressEnterTwice();
        Assert.True(GameRun.AsksForConsent());

        tester.Press("debug");
        PressEnterTwice();
        game.WaitFor("Play");

        // Used with the menu open and again with it closed. That the second round accepts the
        // terms proves that the first would have done so without the menu.
        void PressEnterTwice()
        {
            for (var i = 0; i < 2; i++)
            {
                game.Wait(0.5f);
                game.Do(game.Player.Hold([KeyCode.Return], 0.1f));
            }

            game.Wait(1);
        }
    }

    /// <summary>
    /// One upright and one wide screen, since the tabs and rows have to be reachable at triple size
    /// on both.
    /// </summary>
    [Theory]
    [InlineData(720, 1280)]
    [InlineData(1600, 900)]
    public void AtTheLargestScaleTheLastTabAndTheRowsCanBeReached(int width, int height)
    {
        using var tester = new Tester(GameSetup.Options with { Width = width, Height = height });
        tester.ReachStartWindow();
        tester.Open();
        tester.Press("x3");
        tester.Press("StartingCharacters");
        tester.Press("StartingCharacters.Load");
        tester.Game.Wait(0.1f);
        // The message can only come from the command itself, so it proves that the button in the
        // last tab was really hit.
        Assert.Equal("No administration server is configured.", Scenes.FindFirst<DebugMethodCallerRuntimeWindow>()!.Messages.Text);
        tester.Run(AddMoney, ("id", Coins), ("value", 7));
        Assert.Equal(7, tester.Game.Money(Coins));
        tester.Press("x1");
    }

    [Fact]
    public void StarsScaleFilterAndValuesOutliveTheRun()
    {
        using (var first = Start())
        {
            first.Press("x0.75");
            first.Run(AddMoney, ("id", Coins), ("value", 7));
            first.Press("☆");
            first.Type("filter", "money with");

            // Only a change is written.
            File.Move(Tester.PrefsFile, Tester.PrefsFile + ".kept");
            // Runs the command with the values already in its fields, which changes the money but
            // none of the stored settings.
            first.Press(AddMoney);
            // Had the menu written its file in the meantime, a new one would stand here and the
            // move without overwriting would throw.
            File.Move(Tester.PrefsFile + ".kept", Tester.PrefsFile, overwrite: false);
        }

        using var second = Start();
        second.Press(AddMoney);
        // 7 from the first run, 7 from the press after it and 7 from this press make 21. The sum
        // needs both the saved money and the stored argument values.
        Assert.Equal((21, 0.75f), (second.Game.Money(Coins), Tester.Menu!.Styles.scale));
        second.Press("Refresh");
        Assert.True(second.Sees(AddMoney));
        // The filter "money with" is still active. Its words are marked one by one and without
        // regard to case; where they touch, as in MoneyWith, they share one pair of tags.
        Assert.Equal("Quarn<b>Money</b>Manager.Add<b>MoneyWith</b>Id", Tester.Rows.Find(row => row.controller.guiName == AddMoney)!.controller.content);
        second.Press("favorites");
        Assert.Equal((true, true, false), (second.Sees(AddMoney), second.Sees("★"), second.Sees("☆")));
    }

    /// <summary>
    /// The first file breaks off and the second has text where the scale needs a number, besides a
    /// null key, so the scale falls back to 1. In the third, 1e30 is a number but too large, and
    /// ends at the upper limit of 3.
    /// </summary>
    [Theory]
    [InlineData("""{"keys":["DebugMethodCallerUiscale"],"valu""", 1)]
    [InlineData("""{"keys":["DebugMethodCallerUiscale","QuarnMoneyManager.AddMoneyWithId.id","TemplatesManager.UnloadUnusedAssets.gcOnly",null],"values":["abc","abc","abc","abc"]}""", 1)]
    [InlineData("""{"keys":["DebugMethodCallerUiscale"],"values":["1e30"]}""", 3)]
    public void ADamagedFileLeavesAWorkingMenu(string file, float scale)
    {
        using var tester = new Tester();
        // Written before the game gets to the start window and the menu opens, so the menu meets
        // the damaged file when it first needs its settings.
        File.WriteAllText(Tester.PrefsFile, file);
        tester.ReachStartWindow();
        tester.Open();
        Assert.Equal(scale, Tester.Menu!.Styles.scale);
        tester.Press("x3");
        tester.Press("x1");
        tester.Run(AddMoney, ("id", Coins), ("value", 7));
        Assert.Equal(7, tester.Game.Money(Coins));
        Assert.Empty(GameRun.Errors());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ACommandBeforeConsentMakesNoServiceAndTheGameStillStarts(bool isHiddenDuringStart)
    {
        using var tester = new Tester();
        var game = tester.Game;
        tester.Open();
        game.WaitUntil(GameRun.AsksForConsent);
        // Loading a level needs services that do not exist before consent. The command must end in
        // one report and must not create the provider on its way, or the real start would meet it
        // half made.
        tester.Run("QuarnLevelsProvider.LoadQuarnLevel", ("levelNumber", 1));
        Assert.Equal(ExcMap.RUNTIME_ERROR, Assert.Single(tester.Reports).key);
        Assert.False(Context.root.TryFindServiceDebug<QuarnLevelsProvider>(out _));

        tester.Press("debug");
        game.Click("Dismiss");
        game.AcceptTerms();
        // In the second case the menu is open while the level is set up, so the game's own windows
        // are hidden at that time. Play must still be there to click once the menu closes.
        if (isHiddenDuringStart)
        {
            // A press takes some frames, in which the level could be set up already.
            Scenes.Find("MainUI")!.SetActive(false);
            tester.Press("debug");
            game.WaitUntil(GameRun.IsPlaying);
            tester.Press("debug");
        }

        game.Click("Play");
        game.Gather(Moss, 1);
        game.Click("Settings");
        // Still the one report from the early command: starting and playing afterwards added none.
        Assert.Single(tester.Reports);
    }

    [Fact]
    public void TheScannerThatUsesReflectionGivesTheSameRows()
    {
        string[] fromTable;
        // Tester.Rows is static and belongs to the running game, so the hashes are copied into an
        // array before this game ends.
        using (Start())
            fromTable = [.. Tester.Rows.Select(row => row.hash)];

        using var tester = new Tester(atEachStart: () => Scenes.FindFirst<CachedAssemblyScannerHolder>()!.Enabled = false);
        tester.ReachStartWindow();
        tester.Open();
        // Makes sure the reflecting scanner is in use; otherwise the next line would compare the
        // table with itself. The order of the rows counts there, too.
        Assert.IsType<DynamicAssemblyScanner>(Context.root.assemblyScanner);
        Assert.Equal(fromTable, Tester.Rows.Select(row => row.hash));
    }

    [Fact]
    public void TheFailureOfATaskIsReported()
    {
        using var tester = Start();
        var save = tester.Game.Service<SaveSystemController>();
        // Deliberately not awaited: the save must still be running when ResetDebug starts, so that
        // its task fails.
        _ = save.Overwrite(save.GetSerializedData());
        tester.Run("SaveSystemController.ResetDebug");
        Assert.Equal("Another process is running", Assert.Single(tester.Reports).exc!.Message);
    }

    [Fact]
    public void PresetsAreInTheirTabOnlyWhereTheProviderSaysSo()
    {
        using var tester = Start();
        tester.Press("Common");
        tester.Press("WindowsManager.OpenWindowDebug");
        Assert.Null(Gui.FindButton(PresetRow("UpdateHudDebug").hash));
        tester.Press("Content");
        Assert.True(tester.Sees(PresetRow("Change").hash));

        // Finds a row that carries a fixed value, which is what makes it a preset. First throws if
        // there is none, so a missing button above means that the row exists but is not drawn in
        // this tab.
        static DebugMethodMeta PresetRow(string method) => Tester.Rows.First(row => row.controller.name == method && row.fixedValue is not null);
    }

    [Fact]
    public void TheInspectorOutlivesTheLevelOfItsChosenObject()
    {
        using var tester = Start();
        tester.Run("RuntimeHierarchyController.Toggle");
        tester.Press("debug");
        Assert.False(tester.Sees("Joystick"));
        tester.Press("+");
        Assert.True(tester.Sees("Joystick"));
        tester.Press("PlayerQuarn");

        // The old pit is kept to tell the two levels apart: the wait ends only when it is gone and
        // a new one stands in its place.
        var pit = tester.Game.Pit;
        tester.Game.Service<QuarnLevelsProvider>().LoadQuarnLevel(1);
        tester.Game.WaitUntil(() => !pit.Exists() && tester.Game.Pit.Exists());
        // The inspector's chosen object was destroyed with the old level. The same name must now
        // lead to the new object, without an error.
        tester.Press("PlayerQuarn");
        Assert.Empty(GameRun.Errors());
    }

    [Fact]
    public void AReleaseHasNoMenuAndNoStartingCharacters()
    {
        // These flags are static and hold for the whole process, so the finally block must set
        // them back or later tests would run as a release.
        CompileConstants.RELEASE = CompileConstants.RETAIL = true;
        try
        {
            using var tester = new Tester();
            tester.ReachStartWindow();
            var button = new Vector2(50, Screen.Height - 150);
            // There is no button to look up by name, so the pointer is pressed for 0.1 s at the
            // spot itself; start and end of the drag are the same point.
            tester.Game.Do(tester.Game.Player.Drag(button, button, 0.1f));
            Assert.False(tester.Sees("debug"));
            // An open menu takes MainUI away, so its presence is a second sign that nothing
            // opened.
            Assert.NotNull(Scenes.Find("MainUI"));
            Assert.False(File.Exists(Tester.PrefsFile));
            Assert.False(Context.root.TryFindServiceDebug<StartingCharactersController>(out _));
        }
        finally
        {
            CompileConstants.RELEASE = CompileConstants.RETAIL = false;
        }
    }

    /// <summary>
    /// Both starts within a test use the same folder, which is how the second run finds the money
    /// and settings of the first.
    /// </summary>
    private Tester Start() => new Tester(GameSetup.Options with { DataFolder = data }).After(static tester =>
    {
        tester.ReachStartWindow();
        tester.Open();
    });
}
