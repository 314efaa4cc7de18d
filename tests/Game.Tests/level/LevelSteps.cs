using System.Numerics;
using ObjectsInteractionsModule;
using Quarn.ContentBuilder.Shapes;
using Quarn.Game.Tests.Screens;
using QuarnBuildingModule;
using QuarnGameBase;

namespace Quarn.Game.Tests.Level;

/// <summary>What the stories about plots, buildings and markers look at, and their short cuts.</summary>
internal static class LevelSteps
{
    public static QuarnInteractiveObjectsManager Objects(this Playthrough game) => game.Service<QuarnInteractiveObjectsManager>();

    public static BuildingPointInteractiveObject Plot(this Playthrough game, int id) =>
        game.Objects().TryGetInteractiveObject(id, out var plot) ? (BuildingPointInteractiveObject)plot : throw new ArgumentException($"No plot {id}.");

    public static BuildingPointInteractiveObject[] Plots(this Playthrough game) =>
        game.Objects().TryFindObjectsOfType(out BuildingPointInteractiveObject[] plots) ? plots : [];

    /// <summary>In the second level, 201 and 202 are open and 203 comes after 201, whatever order a designer gives them: it is in no table.</summary>
    public static void OrderPlots()
    {
        var plots = new List<ObjectInteractionComponent>();
        Scenes.FindAll(plots);
        var first = plots.Find(plot => plot.EntryId == 201);
        foreach (var plot in plots.Where(plot => plot.EntryId is 201 or 202 or 203))
            plot.BlockerObjects = plot.EntryId == 203 ? [first!] : [];
    }

    /// <summary>Points around its disc, in pixels.</summary>
    public static Vector2[] RimOnScreen(this BuildingPointInteractiveObject plot) =>
        Array.ConvertAll(PlateMesh.Polygon(8, MarkShapes.PlotRadius), rim => Camera.Main!.WorldToScreen(plot.Position + new Vector3(rim.X, 0, rim.Y)).AsVector2());

    public static bool IsUnderAPanel(this BuildingPointInteractiveObject plot) => Seen.Hud().Any(widget => plot.RimOnScreen().Any(widget.PixelRect.Contains));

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
    public static void PutPitAt(this Playthrough game, Vector3 place)
    {
        game.Pit.Transform.Position = place with { Y = 0 };
        game.Host.Step();
    }

    /// <summary>
    /// Leaves the pit and the base, 12 to the right of the middle and 12 ahead of it, on a floor without obstacles. So tests of pit and enemies have
    /// places of their own, whatever stands where in the level.
    /// </summary>
    public static void ClearLevel(this Playthrough game)
    {
        var (things, plots, buildings) = (Playthrough.Things(), new List<ObjectInteractionComponent>(), new List<BuildingComponent>());
        Scenes.FindAll(plots);
        Scenes.FindAll(buildings);
        foreach (var placed in (Component[])[.. things, .. plots, .. buildings])
            placed.SceneObject.SetActive(false);
        game.Service<BuildingsManager>().LoadAllBuildings();
        LayFloor();
        game.Base.Transform.Position = new Vector3(0, 0, 12);
        game.Pit.Transform.Position = new Vector3(12, 0, 0);
    }

    /// <summary>Lets figures walk everywhere but through these, in place of the level's own obstacles.</summary>
    public static void LayFloor(params NavCircle[] obstacles) =>
        Scenes.FindFirst<NavMeshSurface>()!.Data = NavMeshData.Bake([new(-23, -27), new(23, -27), new(23, 27), new(-23, 27)], obstacles, agentRadius: 0.4f);

    /// <summary>Ends the quests before the next attack on the base.</summary>
    public static void SkipToAttack(this Playthrough game)
    {
        var quests = game.Service<QuestManager>();
        do
            Assert.True(quests.TryActivateNextQuest(), "The level has no attack left.");
        while (quests.CurrentQuest is not DefenceBaseQuest);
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
