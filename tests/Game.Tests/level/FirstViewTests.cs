using System.Numerics;
using static Quarn.Game.Tests.Playthrough;

namespace Quarn.Game.Tests.Level;

public sealed class FirstViewTests
{
    [Theory]
    [InlineData(720, 1280)]
    [InlineData(1600, 900)]
    public void NoPlotLiesUnderAPanelWhenPlayIsPressed(int width, int height)
    {
        using var game = AtStartOf();
        game.Host.Input.Resize(width, height);
        for (var level = 0; level < game.LevelCount; level++)
        {
            game.JumpTo(level);
            game.Click("Play");
            game.Wait(1.5f);
            foreach (var plot in game.Plots().Where(plot => plot.IsActive))
            {
                game.PutPitAt(plot.Position + new Vector3(4, 0, -8));
                game.Wait(0.5f);
                Assert.True(Camera.Main!.PixelRect.Contains(Camera.Main.WorldToScreen(plot.Position).AsVector2()) && !plot.IsUnderAPanel(), $"plot {plot.Id}");
            }
        }
    }
}
