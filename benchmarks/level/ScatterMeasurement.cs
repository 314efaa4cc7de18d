using Quarn.Game;
using Quarn.Game.Scripting;
using ObjectsInteractionsModule;

namespace Quarn.Benchmarks.Level;

/// <summary>Setting up plots and things in the third level with five times its things, for which its areas are too small.</summary>
internal static class ScatterMeasurement
{
    private const int Level = 2;
    private const int Loads = 10;

    public static int Run(string[] arguments)
    {
        using var host = new HeadlessHost(GameSetup.Options with { Seed = 7 });
        var player = new ScriptedPlayer(host.Input);
        foreach (var _ in player.Click("Accept").Concat(player.Click("Continue")).Concat(ScriptedPlayer.WaitFor("Play")))
            host.Step();
        Context.root.TryFindServiceDebug<QuarnLevelsProvider>(out var levels);
        Context.root.TryFindServiceDebug<QuarnInteractiveObjectsManager>(out var objects);
        levels!.LoadQuarnLevel(Level);
        host.Step(frames: 60);

        QuarnDeveloperSettings.setResourcesX5 = true;
        objects!.LoadAllObjects();
        Timings.Measure($"{objects.AllResources.Count} things", Loads, objects.LoadAllObjects);
        return 0;
    }
}
