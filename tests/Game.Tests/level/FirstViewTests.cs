/*
 * Jumps through the shipped levels at a portrait and a landscape size and, once play has begun,
 * checks that no HUD panel covers the disc of an active plot.
 */
using static Quarn.Game.Tests.Playthrough;

namespace Quarn.Game.Tests.Level;

public sealed class FirstViewTests
{
    [Theory]
    [InlineData(720, 1280)]
    [InlineData(1600, 900)]
    public void NoPlotLiesUnderAPanelWhenPlayIsPressed(int width, int height)
    {
        using var game = Shipped();
        game.AcceptTerms();
        game.WaitFor("Play");
        game.Host.Input.Resize(width, height);
        // One resize serves the whole loop, because the jumps stay in one game.
        for (var level = 0; level < game.LevelCount; level++)
        {
            game.JumpTo(level);
            game.Click("Play");
            game.Wait(1.5f);
            Assert.All(game.Plots().Where(plot => plot.IsActive), plot => Assert.False(plot.IsUnderAPanel(), $"plot {plot.Id}"));
        }
    }
}
