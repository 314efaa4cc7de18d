/*
 * Plays the whole game without a display and checks which window is open, which HUD widgets show
 * and whether time runs. Each test builds its own Playthrough, which is disposed at the end, and
 * drives it with clicks, raw pointer and key input, or shortcuts such as LoseBase. Frames have to
 * pass through Wait, WaitUntil or Step before a result is read, because the game only answers
 * input while it steps. Results come from the scene, through Seen and Scenes, and from the game's
 * own balance and window number.
 */
using System.Numerics;
using Localisations;
using ObrelEngine;
using Quarn.Game.Tests.Content;
using QuarnGameBase;
using QuarnGameUI;

namespace Quarn.Game.Tests.Screens;

public sealed class WindowTests
{
    /// <summary>
    /// Holds the text that the HUD shows, which lags behind game.Money while coins are still
    /// flying.
    /// </summary>
    private const string Purse = "Coins/Sheet/Paper/Amount";
    /// <summary>
    /// Compared as one whole string with Seen.Widgets, so a missing, additional or differently
    /// ordered widget fails the test.
    /// </summary>
    private const string Playing = "BaseBar BuildingClock Cargo Coins Message SettingsWidget Task";

    /// <summary>Each step comes as soon as it can, while the last window is still leaving.</summary>
    [Theory]
    [InlineData("Play Settings Close Settings Close", 0, Playing)]
    [InlineData("Play Settings", QuarnGameUiWindows.QuarnSettings, "")]
    [InlineData("Play Settings win", QuarnGameUiWindows.WinDefeatWindow, "Coins")]
    [InlineData("Play Settings Close lose", QuarnGameUiWindows.WinDefeatWindow, "Coins")]
    [InlineData("Play lose Next", QuarnGameUiWindows.StartWindow, "Coins")]
    [InlineData("Play Settings lose Next Play Settings Close", 0, Playing)]
    [InlineData("Play win Next Play lose Next Play", 0, Playing)]
    public void ButtonsAndEndsComeInAnyOrder(string steps, int window, string hud)
    {
        using var game = Playthrough.AtStartOf(1);
        foreach (var step in steps.Split(' '))
        {
            // Only the lower-case words win and lose are special, and all others are clicked.
            // "Play Settings win" thus clicks two buttons and then ends the level under the open
            // options.
            if (step == "win")
                Win(game);
            else if (step == "lose")
                game.LoseBase();
            else
                game.Click(step);
        }

        // Steps follow one another without a pause, so windows may still be leaving. The state is
        // judged only after this second.
        game.Wait(1);
        Assert.Equal(window, game.Window);
        Assert.Equal(hud, Seen.Widgets);
        // Time runs in the level and behind the start window, and stands still under the options
        // and the result.
        Assert.Equal(window is 0 or QuarnGameUiWindows.StartWindow ? 1 : 0, Time.Scale);
        // Counts window objects apart from game.Window: a start window opened over a result that
        // never left would give 2 here, though the number was right.
        Assert.Equal(window == 0 ? 0 : 1, new[] { "StartWindow", "OptionsWindow", "ResultWindow" }.Count(name => Scenes.Find(name) != null));

        // Only without a window does the stick answer.
        game.Host.Input.Stick(Vector2.UnitX);
        game.Host.Step();
        // The joystick must exist even under a window. Only its value has to stay zero there.
        Assert.Equal(window == 0, Scenes.FindFirst<Joystick>()!.Value != Vector2.Zero);
        Assert.Empty(GameRun.Errors());
    }

    [Fact]
    public void TheRewardIsPaidOnceAndFliesToItsCounterWhileTheGameStandsStill()
    {
        using var game = Playthrough.In(1);
        // The 35 coins wait as a reward and reach the balance only when the level ends.
        game.Service<QuarnMoneyManager>().AddMoneyToReward(35);
        game.LoseBase();
        game.Wait(0.5f);
        Assert.Equal(Localisation.Get("Quarn_DefeatHeader"), Seen.Text("ResultWindow/Sheet/Paper/Header"));
        Assert.Equal("35", Seen.Text("Reward/Amount"));

        var first = Seen.Children("FlyingIcons").First();
        var from = Seen.Part<RectTransform>("Reward").Position;
        var to = Seen.Part<RectTransform>("Coins/Sheet/Paper/Icon").Position;
        // After half a second the icon must have left the reward and not yet have reached the
        // counter, hence the margin of 1 at both ends.
        Assert.InRange(first.Position.Y, from.Y + 1, to.Y - 1);
        // An icon is switched off when it lands. Time.Scale is 0 under the result window, so the
        // flight must not depend on game time.
        game.WaitUntil(() => !first.SceneObject.ActiveSelf, seconds: 1);
        Assert.InRange(Vector3.Distance(to, first.Position), 0, 1);
        // When the first icon lands, at most 17 of the 35 may be counted, because the others are
        // still on their way.
        Assert.InRange(int.Parse(Seen.Text(Purse)), 0, 17);

        game.Wait(1.5f);
        Assert.Empty(Seen.Children("FlyingIcons"));
        Assert.Equal("35", Seen.Text(Purse));

        // A double click loads one level, and the old HUD never comes back.
        game.Click("Next");
        // Pressed directly, without looking for the button again, since a lookup could fail once
        // the window is leaving.
        game.Host.Input.Button(0, true);
        game.Host.Step();
        game.Host.Input.Button(0, false);
        // Every frame is checked, because a HUD that flashed up for a single frame would be missed
        // by one check at the end.
        for (var frame = 0; frame < 60; frame++)
        {
            game.Host.Step();
            Assert.Equal("Coins", Seen.Widgets);
        }

        // A second load from the double click would leave two scenes of this name.
        Assert.Single(Scenes.All, scene => scene.Name == "two_gates");
        Assert.Equal(35, game.Money(Playthrough.Coins));

        // Whoever goes on while the coins fly finds them all there.
        game.Click("Play");
        game.Service<QuarnMoneyManager>().AddMoneyToReward(20);
        game.LoseBase();
        // Goes on without waiting for the icons, and the counter must still reach 35 + 20 = 55.
        game.GoOn();
        game.Wait(2);
        Assert.Equal("55", Seen.Text(Purse));
        Assert.Empty(GameRun.Errors());
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void OnlyAWinIsCalledSoAndHasTheMovingRingAndTheLevelStaysUntilThePanelHasLeft(bool wins)
    {
        using var game = Playthrough.In(1);
        // Kept from the start, because the test later watches this very object disappear.
        var pit = game.Pit;
        if (wins)
            game.Win();
        else
            game.LoseBase();
        game.Wait(2);
        Assert.Equal(Localisation.Get(wins ? "Quarn_WinHeader" : "Quarn_DefeatHeader"), Seen.Text("Header"));
        var plate = pit.victoryRing_.plates[0];
        var place = plate.Position;
        game.Wait(0.2f);
        // After a win the plate must be active and have moved within 0.2 seconds. After a defeat
        // it must be neither.
        Assert.Equal((wins, wins), (plate.SceneObject.ActiveInHierarchy, plate.Position != place));

        // Both are fetched before the click, since a lookup by name could no longer find them once
        // they are hidden.
        var header = Seen.Part<Label>("Header").SceneObject;
        var curtain = Seen.Part<Image>("Curtain");
        game.Click("Next");
        // Stops at the first frame in which the level is gone. Exists comes first, so that a
        // destroyed pit is not asked for its scene.
        game.WaitUntil(() => !pit.Exists() || !pit.SceneObject.Scene.IsLoaded);
        Assert.False(header.ActiveInHierarchy);
        // At that moment the curtain must be nearly opaque, so that the player does not see the
        // level vanish.
        Assert.InRange(curtain.Color.A, 0.9f, 1);
        game.WaitFor("Play");
        game.Wait(0.5f);
        Assert.False(curtain.Enabled);
    }

    [Fact]
    public void ALevelThatEndsBetweenPressAndReleaseKeepsItsResult()
    {
        using var game = Playthrough.In(1);
        game.Host.Input.Pointer(Clicks.Reachable("Settings"));
        game.Host.Input.Button(0, true);
        game.Host.Step();
        // The level ends while the button is held down on Settings. The release that follows must
        // not replace the result with the options.
        game.LoseBase();
        game.Host.Input.Button(0, false);
        game.Host.Step();
        Assert.Equal(QuarnGameUiWindows.WinDefeatWindow, game.Window);
    }

    [Theory]
    [InlineData(KeyCode.Return)]
    [InlineData(KeyCode.KeypadEnter)]
    [InlineData(KeyCode.GamepadSouth)]
    public void TheMainButtonNeedsNoMouse(KeyCode key)
    {
        using var game = Playthrough.AtStartOf(1);
        // On the start window the key acts as Play, and after the defeat the same key acts as
        // Next.
        Press();
        Assert.Equal(0, game.Window);
        game.LoseBase();
        game.WaitFor("Next");
        Press();
        Assert.Equal(QuarnGameUiWindows.StartWindow, game.Window);

        void Press()
        {
            game.Do(game.Player.Hold([key], 0.1f));
            game.Wait(1);
        }
    }

    [Theory]
    [InlineData(false, "")]
    [InlineData(true, "https://example.org/privacy")]
    public void TheOptionsShowOnlyWhatThisBuildHas(bool isRetail, string privacy)
    {
        using var game = Playthrough.In();
        // RETAIL is static and would leak into later tests, so it is put back in the finally block
        // even if the click throws.
        var wasRetail = CompileConstants.RETAIL;
        ProjectConfigs.Get<ProjectSettingsConfig>()!.privacyPolicyUrl = privacy;
        try
        {
            CompileConstants.RETAIL = isRetail;
            game.Click("Settings");
        }
        finally
        {
            CompileConstants.RETAIL = wasRetail;
        }

        Assert.Equal(isRetail, Scenes.Find("Words/Version") != null);
        Assert.Equal(isRetail, Scenes.Find("Privacy") != null);
        if (!isRetail)
            return;
        Assert.Equal(
            Localisation.Get("Quarn_OptionsVersion").Replace("%version%", VersionModel.buildVersion).Replace("%deploy%", Installation.Packaged),
            Seen.Text("Words/Version"));
        game.Click("Privacy");
        Assert.Equal([privacy], game.Host.OpenedUrls);
    }

    [Fact]
    public void ALanguageChosenInTheOptionsHoldsFromTheNextStartAndSoDoesTheWayBack()
    {
        using var game = new Installation();
        string[] languages = ["en", "ru", "en"];
        // Pairs each language with its successor, (en, ru) and then (ru, en), so two runs each
        // choose the language that the next run must start in.
        foreach (var (present, next) in languages.Zip(languages[1..]))
        {
            game.Play();
            Assert.Equal(Installation.TextsIn(present)["Quarn_StartGame"], Seen.Text("Play/Top/Label"));
            var names = Installation.Permanent.content!.GetTechTitled<LangSettingsEntry>();
            foreach (var button in (string[])["Play", "Settings", "Languages", names[next].Tilte!])
                game.Host.ClickWhenStill(button);
            game.Host.Step(2);
            Assert.Equal(names[next].Tilte, Seen.Text("Languages/Chosen"));
            // The notice already appears in the chosen language, while the label on Play is
            // expected to change only with the next start.
            Assert.Contains(Installation.TextsIn(next)["Quarn_LanguageChosen"], Installation.ShownTexts());
        }

        game.Play();
        Assert.Equal(Installation.TextsIn(languages[^1])["Quarn_StartGame"], Seen.Text("Play/Top/Label"));
    }

    [Theory]
    [InlineData(KeyCode.Escape)]
    [InlineData(KeyCode.GamepadStart)]
    [InlineData(KeyCode.None)] // a click beside it
    public void TheListOfLanguagesClosesBeforeTheOptions(KeyCode key)
    {
        using var game = Playthrough.In(1);
        game.Click("Settings");
        game.Click("Languages");
        game.Do(game.Player.Hold([KeyCode.Return], 0.1f));
        Assert.NotNull(Scenes.Find("Languages list"));

        // KeyCode.None stands for the mouse case. Raw input is used there because Reachable throws
        // when anything lies over the button.
        if (key == KeyCode.None)
        {
            // Where the close button is.
            game.Host.Input.Pointer(Seen.Part<RectTransform>("Head/Close").PixelRect.Center);
            game.Host.Input.Button(0, true);
            game.Host.Step();
            game.Host.Input.Button(0, false);
        }
        else
        {
            game.Do(game.Player.Hold([key], 0.1f));
        }

        game.Wait(1);
        Assert.Null(Scenes.Find("Languages list"));
        // The same key or click must close only the list: the options stay open and time still
        // stands.
        Assert.Equal((QuarnGameUiWindows.QuarnSettings, 0f), (game.Window, Time.Scale));
    }

    [Theory]
    [InlineData(360, 640)]
    [InlineData(720, 1280)]
    [InlineData(1280, 400)]
    [InlineData(1600, 900)]
    public void AllLanguagesCanBeReachedOnAnyScreen(int width, int height)
    {
        using var game = new Playthrough(GameSetup.Options with { Width = width, Height = height });
        game.AcceptTerms();
        game.Click("Play");
        game.Click("Settings");
        game.WaitFor("Languages");
        var languages = Seen.Part<Dropdown>("Languages");
        // Ten made-up entries replace the real ones, so that the list is long even for a screen
        // only 400 pixels high.
        languages.Options.Clear();
        languages.Options.AddRange(Enumerable.Range(0, 10).Select(number => new DropdownOption { Text = $"Language {number}" }));

        game.Click("Languages");
        game.Wait(0.1f);
        // The whole frame must lie on the screen. Y counts upwards, so Top is what is compared
        // with the height.
        var list = Seen.Part<RectTransform>("Languages list/Frame").PixelRect;
        Assert.True(list.X >= 0 && list.Y >= 0 && list.Right <= width && list.Top <= height, $"{list}");
        game.Click("Language 9");
        Assert.Equal(9, languages.Value);
    }

    /// <summary>
    /// Ends the level as won through the quests: with the list emptied, asking for the next quest
    /// finds none left, and the result window opens.
    /// </summary>
    private static void Win(Playthrough game)
    {
        var quests = game.Service<QuestManager>();
        quests.ClearQuests();
        quests.TryActivateNextQuest();
    }
}
