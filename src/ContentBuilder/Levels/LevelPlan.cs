using System.Numerics;
using ObjectsInteractionsModule;
using Quarn.ContentBuilder.Models;
using Quarn.ContentBuilder.Shapes;
using Quarn.ContentBuilder.Tables;

namespace Quarn.ContentBuilder.Levels;

/// <summary>A level's description combined with its table rows. References that do not resolve are left out.</summary>
internal sealed record LevelPlan(Sources Sources, SourceRow Row, LevelSource Source)
{
    /// <summary>The most items scattered for one row, so that a typo cannot make the check run for hours.</summary>
    private const int MostInOneRow = 100;

    /// <summary>A circle on the ground that something occupies.</summary>
    /// <param name="Model">Null for what lies flat, or is not yet built.</param>
    internal sealed record Spot(string Name, Vector2 Place, float Radius, ModelSource? Model = null)
    {
        /// <summary>Its JSON path in the level's description.</summary>
        public object[] Path { get; init; } = [];
    }

    /// <param name="Number">Its index among the positions listed under its name in the description.</param>
    internal sealed record Item(SourceRow Resource, Vector2 Place, float Radius, int Number = 0);

    public string File => Level.FileOf(Row["bundle"]);

    public bool IsTutorial => Row.Flag("is_tutorial_level");

    public Rect Area => Level.AreaOf(Row);

    /// <summary>The level's rectangle as text for messages, since its numbers are in another file than the positions.</summary>
    public string Rectangle => $"the level's rectangle (quarn_levels: x from {Area.X} to {Area.Right}, z from {Area.Y} to {Area.Top})";

    public IEnumerable<SourceRow> Scatterings => Tables.Rows("resources_to_spawn", "level", Row);

    /// <summary>The rows of its plots, in the order of the description.</summary>
    public IEnumerable<SourceRow> Plots => Source.Plots.Keys.Select(id => Tables.Find("interactive_objects", id)).OfType<SourceRow>();

    public IEnumerable<Item> PlacedItems =>
        from items in Source.Items
        let resource = Tables.Find("quarn_resource", items.Key)
        where resource != null
        from place in items.Value.Index()
        select new Item(resource, place.Item, RadiusOf(resource), place.Index);

    /// <summary>How many things of each resource lie there, scattered or placed.</summary>
    public IEnumerable<(SourceRow Resource, long Amount)> Stock => Scatterings
        .Where(row => row.Link("resource") != null).Select(row => (row.Link("resource")!, (long)row.Int("amount")))
        .Concat(PlacedItems.Select(item => (item.Resource, 1L)));

    /// <summary>The margin, in percent, that keeps scattered items away from their neighbours.</summary>
    public float MarginPercent => Tables.Find("quarn_settings", 1)?.Float("base_additional_radius") ?? 0;

    private SourceTables Tables => Sources.Tables;

    /// <summary>The plan of a level, or null if its description is missing or broken, or its rectangle has no size: then nothing could lie inside.</summary>
    public static LevelPlan? Of(Sources sources, SourceRow row)
    {
        string file = Level.FileOf(row["bundle"]);
        return Level.AreaOf(row).Size is { X: > 0, Y: > 0 } && sources.Exists(file) && sources.Read<LevelSource>(file) is { } source ? new LevelPlan(sources, row, source) : null;
    }

    public static IEnumerable<LevelPlan> All(Sources sources) => sources.Tables.Rows("quarn_levels").Select(row => Of(sources, row)).OfType<LevelPlan>();

    public static float BaseRadius(Sources sources) =>
        (ModelSource.Find(sources, "base")?.Radius ?? 0) * (sources.Tables.Find("quarn_player_base_settings", 1)?.Float("scale") ?? 1);

    public long AmountOf(int money) => Stock.Where(things => things.Resource.Link("item")?.Link("money_type")?.Id == money).Sum(things => things.Amount);

    public float RadiusOf(SourceRow resource) => (ModelSource.Find(Sources, resource.Key)?.Foot ?? 0) / 2;

    /// <summary>The centre of a scattering row's area, or null if the description has no point of that number.</summary>
    public Vector2? AreaOf(SourceRow scattering) => PointOf(Source.ItemAreas, scattering);

    public Vector2? GateOf(SourceRow spawner) => PointOf(Source.EnemyPoints, spawner);

    /// <summary>Whether a whole circle lies where the pit can go.</summary>
    public bool Holds(Vector2 place, float radius)
    {
        var room = Area.Size / 2 - Vector2.Abs(place - Area.Center);
        return MathF.Min(room.X, room.Y) >= radius;
    }

    /// <summary>The circles occupied by the base, the plots, and each building or wall piece at its widest grade.</summary>
    public IEnumerable<Spot> Built()
    {
        yield return new Spot("the base", Source.Base, BaseRadius(Sources), ModelSource.Find(Sources, "base")) { Path = ["base"] };
        foreach (var (name, building) in Source.Buildings)
        {
            float radius = building.Radius(Sources);
            var standing = building.Stands ? building.Models(Sources).FirstOrDefault() : null;
            foreach (var piece in building.Pieces(Tables, Source.Base))
                yield return new Spot($"building \"{name}\"", building.Place + piece, radius, standing) { Path = ["buildings", name] };
        }

        foreach (var (id, plot) in Source.Plots)
            yield return new Spot($"plot {id}", plot.Place, MarkShapes.PlotRadius) { Path = ["plots", id] };
    }

    /// <summary>Scatters the level's items with the client's own algorithm.</summary>
    public List<Item> Scatter(RandomSource random)
    {
        var free = new FreePlaces(MarginPercent, random);
        foreach (var (place, radius) in Built().Select(spot => (spot.Place, spot.Radius)).Concat(PlacedItems.Select(item => (item.Place, item.Radius))))
            free.Exclude(new Bounds(Level.OnGround(place), new Vector3(2 * radius)));

        var scattered = new List<Item>();
        foreach (var row in Scatterings)
        {
            if (row.Link("resource") is not { } resource || AreaOf(row) is not { } middle)
                continue;
            var size = new Vector3(2 * RadiusOf(resource));
            for (int i = 0; i < Math.Min(row.Int("amount"), MostInOneRow); i++)
            {
                free.TryGetRandomPoint(Level.OnGround(middle), row.Float("spaw_area_radius"), size, out var place);
                free.Exclude(new Bounds(place, size));
                scattered.Add(new Item(resource, new Vector2(place.X, place.Z), size.X / 2));
            }
        }

        return scattered;
    }

    /// <param name="path">The JSON path in the level's description.</param>
    public void Error(string text, params ReadOnlySpan<object> path) => Sources.Problems.Add(File, Sources.LineOf(File, path), text);

    public void Advise(string text, params ReadOnlySpan<object> path) => Sources.Problems.Advise(File, Sources.LineOf(File, path), text);

    private static Vector2? PointOf(Vector2[] points, SourceRow row) => row.Int("spawner_number") is >= 0 and var number && number < points.Length ? points[number] : null;
}
