using ObjectsInteractionsModule;
using QuarnBuildingModule;
using QuarnGameBase;

namespace Quarn.Game.Tests.Level;

/// <summary>What the stories about plots, buildings and markers look at, and their short cuts.</summary>
internal static class LevelSteps
{
    public static QuarnInteractiveObjectsManager Objects(this Playthrough game) => game.Service<QuarnInteractiveObjectsManager>();

    public static BuildingPointInteractiveObject Plot(this Playthrough game, int id) =>
        game.Objects().TryGetInteractiveObject(id, out var plot) ? (BuildingPointInteractiveObject)plot : throw new ArgumentException($"No plot {id}.");

    /// <param name="name">In the level's description.</param>
    public static BuildingController Building(this Playthrough game, string name) =>
        game.Service<BuildingsManager>().TryGetRoom($"{game.Level} {name}", out var found) ? found : throw new ArgumentException($"No building {name}.");

    /// <summary>Raises a building by one grade, for nothing.</summary>
    public static BuildingController Upgrade(this Playthrough game, string name)
    {
        var building = game.Building(name);
        Assert.True(game.Service<BuildingsManager>().UpgradeBuilding(building.Name, building.EntryId));
        return building;
    }

    public static void Give(this Playthrough game, int money, int amount) => game.Service<QuarnMoneyManager>().AddMoneyWithId(money, amount);

    /// <summary>The pit is there at once, and swallows nothing on the way.</summary>
    public static void PutPitAt(this Playthrough game, float x, float z)
    {
        game.Pit.Transform.Position = new(x, 0, z);
        game.Host.Step();
    }

    /// <summary>What its marker says; none without one.</summary>
    public static string? Sign(this BuildingPointInteractiveObject plot) => plot.BaseMarkerController?.Widget.Text.Text;

    public static bool IsDrawn(this BaseMarkerController marker) => marker.Widget.Content.ActiveInHierarchy;

    /// <summary>Gets the reports from now on.</summary>
    public static List<string> Reports()
    {
        var reports = new List<string>();
        Exc.ExceptionReceived += report => reports.Add(report.resultMessage ?? "");
        return reports;
    }
}
