/*
 * Plays random but repeatable games and checks that they neither report errors nor get stuck. One
 * seeded Random feeds both the frame lengths and the choices in Misbehave, so adding, removing or
 * reordering a draw changes the whole game that a seed stands for. After each act up to eleven
 * frames pass and the error list must be empty; after every twentieth act AssertPlayable looks for
 * the way on. The second test keeps just the random frames and plays one level through.
 */
using System.Numerics;
using ObrelEngine.Utils;
using QuarnGameUI;
using static Quarn.Game.Tests.Playthrough;

namespace Quarn.Game.Tests.Flow;

/// <summary>Somebody who does anything at any moment, on a machine that is slow, hangs and sleeps. Each seed is the same game every time: add the one that has found a fault.</summary>
public sealed class MonkeyTests
{
    private const int Steps = 400;

    private static readonly string[] Buttons = ["Play", "Settings", "Close", "Next"];
    private static readonly KeyCode[] Keys = [KeyCode.W, KeyCode.A, KeyCode.S, KeyCode.D, KeyCode.Return, KeyCode.Escape];
    private static readonly float[] FrameSeconds = [1 / 144f, 1 / 60f, 1 / 20f, 1 / 12f, 1 / 3f];

    [Theory]
    [InlineData(1)]
    public void NothingThatAPlayerDoesEndsInAnErrorOrADeadEnd(int seed)
    {
        using var game = In(level: 1);

        // Random clicks would find its "ResetDebug".
        DebugMethodCallerRuntimeWindow.KillDebugPanel();
        var random = new Random(seed);
        // Set after In has opened the level, so the random frames begin with the first act.
        game.FrameSeconds = () => FrameOfAnyMachine(random);
        for (var step = 0; step < Steps; step++)
        {
            Misbehave(game, random);
            game.Step(random.Next(1, 12));
            Assert.Empty(GameRun.Errors());
            if (step % 20 == 19)
                AssertPlayable(game);
        }
    }

    [Theory]
    [InlineData(1)]
    public void ALevelWithEnemiesToStopCanBeWonAfterAPause(int seed)
    {
        using var game = In(level: 2);
        game.Click("Settings");
        game.Click("Close");
        var random = new Random(seed);
        game.FrameSeconds = () => FrameOfAnyMachine(random);
        game.HoldOut();
    }

    /// <summary>
    /// One frame in forty is a hang of 1 to 59 whole seconds; the others come from FrameSeconds.
    /// </summary>
    private static float FrameOfAnyMachine(Random random) => random.Next(40) == 0 ? random.Next(1, 60) : Pick(FrameSeconds, random);

    private static T Pick<T>(T[] choices, Random random) => choices[random.Next(choices.Length)];

    private static void Misbehave(Playthrough game, Random random)
    {
        var input = game.Host.Input;
        switch (random.Next(19))
        {
            // A draw whose guard fails, such as 3 with no such button in the scene or 12 without a
            // quest, matches no other case and ends in default, where it moves the stick.
            case < 8 when Scenes.Find(Pick(Buttons, random))?.Transform is RectTransform button:
                // Also while it slides, and at times with Enter in the same frame.
                input.Pointer(button.PixelRect.Center);
                input.Button(0, true);
                game.Step(random.Next(3));
                input.Button(0, false);
                input.Key(KeyCode.Return, random.Next(3) == 0);
                break;
            case 8:
                input.Key(Pick(Keys, random), random.Next(2) == 0);
                break;
            case 9:
                input.Pointer(new Vector2(random.Next(Screen.Width), random.Next(Screen.Height)));
                input.Button(0, random.Next(2) == 0);
                break;
            case 10:
                input.Resize(random.Next(1, 2500), random.Next(1, 1500));
                break;
            case 11:
                input.Focus(false);
                input.Minimise(true);
                game.Step(random.Next(5));
                input.Minimise(false);
                input.Focus(true);
                break;
            case 12 when game.Quest != 0:
                game.LoseBase();
                break;
            case 13 or 14 when game.Quest != 0:
                var place = game.Pit.Transform.Position + new Vector3(random.Next(-3, 4), 0, random.Next(-3, 4));
                game.Spawn(place, Pick([Trudge, Lob], random), level: random.Next(1, 3));
                break;
            // The count is checked because Next(0) gives 0, which would index an empty list.
            case 15 when game.Enemies is { Count: > 0 } enemies:
                enemies[random.Next(enemies.Count)].SetDamage(random.Next(30));
                break;
            default:
                input.Stick(new Vector2(random.NextSingle(), random.NextSingle()) * 2 - Vector2.One);
                break;
        }
    }

    private static void AssertPlayable(Playthrough game)
    {
        // A button left down or a window one pixel wide would hide the way on for reasons of the
        // input alone, so both are put right before the check.
        game.Host.Input.Button(0, false);
        game.Host.Input.Resize(720, 1280);
        game.Wait(1);
        // Each window has its own way on, clock and quest state: the settings stop time but keep
        // the quest, the result stops time without one. The 2 below counts the loaded scenes, so a
        // level left behind by a change fails too.
        var (wayOn, timeScale, hasQuest) = game.Window switch
        {
            QuarnGameUiWindows.StartWindow => (Scenes.Find("ShopWindow") == null ? "Play" : "Close", 1f, false),
            QuarnGameUiWindows.QuarnSettings => ("Close", 0f, true),
            QuarnGameUiWindows.WinDefeatWindow => ("Next", 0f, false),
            _ => ("Settings", 1f, true),
        };
        Assert.Equal((timeScale, hasQuest, 2), (Time.Scale, game.Quest != 0, Scenes.All.Count));
        game.WaitFor(wayOn, seconds: 1);
    }
}
