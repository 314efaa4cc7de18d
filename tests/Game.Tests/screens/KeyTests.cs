/*
 * Drives the game with keys alone and checks the open window, the time scale and the consent
 * screen. Tests send keys in two ways: through the simulated player, which holds a key for a given
 * time, or straight into the host's input, where many presses fit between two steps. Press is the
 * usual path; it holds one key and then waits a second, so that the assertions after it see the
 * finished reaction.
 */
using Quarn.Game.Tests.Level;
using QuarnGameUI;

namespace Quarn.Game.Tests.Screens;

/// <summary>The game without a mouse.</summary>
public sealed class KeyTests
{
    [Theory]
    [InlineData(KeyCode.Return, KeyCode.Escape)]
    [InlineData(KeyCode.GamepadSouth, KeyCode.GamepadStart)]
    public void OneDeviceLeadsFromTheFirstStartThroughTheOptionsToTheSecondLevel(KeyCode confirm, KeyCode back)
    {
        using var game = new Playthrough();
        game.WaitFor("Accept");

        // However long it is held, one press may take one step only. The consent screen has to be
        // there still, and it takes a second press to get on to Play.
        Press(game, confirm, heldSeconds: 2);
        Assert.True(GameRun.AsksForConsent(), "a held key has agreed and continued");
        Press(game, confirm);
        game.WaitFor("Play");
        Press(game, confirm);

        Press(game, back);
        Assert.Equal((QuarnGameUiWindows.QuarnSettings, 0f), (game.Window, Time.Scale));
        Press(game, back);
        Assert.Equal((0, 1f), (game.Window, Time.Scale));

        game.Win();
        game.WaitFor("Next");
        Press(game, confirm);
        game.WaitFor("Play");
        Assert.Equal("two_gates", game.Level);
        Assert.Empty(GameRun.Errors());
    }

    [Theory]
    [InlineData(KeyCode.Return)]
    [InlineData(KeyCode.Escape, KeyCode.Return)]
    [InlineData(KeyCode.W, KeyCode.A, KeyCode.Space, KeyCode.Escape, KeyCode.Return)]
    public void WhoeverPressesKeysAgainAndAgainDuringASlowStartStillSeesTheTerms(params KeyCode[] keys)
    {
        var isThere = false;
        // Each round starts a new game and lets it run one step longer than the last, until a
        // round finds the consent screen up before its first key. That round is tested as well,
        // and then the loop ends.
        for (var frames = 0; !isThere; frames++)
        {
            using var game = new Playthrough();
            game.Host.Step(frames, 0.1f);
            isThere = GameRun.AsksForConsent();
            for (var i = 0; i < 30; i++)
            {
                // No step lies between the 30 presses, as after a hang. With two keys, each is
                // pressed 15 times.
                game.Host.Input.Key(keys[i % keys.Length], true);
                game.Host.Input.Key(keys[i % keys.Length], false);
            }

            game.Host.Step(60, 0.1f);
            Assert.True(GameRun.AsksForConsent(), $"accepted after a hang in frame {frames}");
        }
    }

    [Fact]
    public void EscapeOpensAndClosesTheOptionsAsFastAsItIsPressed()
    {
        using var game = Playthrough.In(1);
        for (var i = 1; i <= 6; i++)
        {
            game.Do(game.Player.Hold([KeyCode.Escape], 0.1f));
            // Odd presses open and even ones close. No extra wait follows the hold, so a single
            // lost press would turn the next expectation round.
            Assert.Equal(i % 2 == 1 ? QuarnGameUiWindows.QuarnSettings : 0, game.Window);
        }
    }

    [Theory]
    [InlineData("start", QuarnGameUiWindows.StartWindow)]
    [InlineData("building", QuarnGameUiWindows.QuarnSettings)]
    [InlineData("attack", QuarnGameUiWindows.QuarnSettings)]
    [InlineData("options", 0)]
    [InlineData("locked", 0)]
    [InlineData("won", QuarnGameUiWindows.WinDefeatWindow)]
    [InlineData("lost", QuarnGameUiWindows.WinDefeatWindow)]
    public void EscapeDoesWhatAClickOnCloseOrSettingsWould(string moment, int window)
    {
        using var game = moment == "start" ? Playthrough.AtStartOf(1) : Playthrough.In(1);
        // "start" and "building" take the empty default; they differ only in the Playthrough
        // chosen above.
        Action arrange = moment switch
        {
            "attack" => game.SkipToAttack,
            "options" => () => game.Click("Settings"),
            "locked" => () => game.Service<UIActionsBusModule.ActionsBusController>().SetLocked(true, totalLockdown: true),
            "won" => game.Win,
            "lost" => game.LoseBase,
            _ => () => { }
            ,
        };
        arrange();
        game.Wait(1);

        Press(game, KeyCode.Escape);

        Assert.Equal(window, game.Window);
    }

    private static void Press(Playthrough game, KeyCode key, float heldSeconds = 0.1f)
    {
        game.Do(game.Player.Hold([key], heldSeconds));
        game.Wait(1);
    }
}
