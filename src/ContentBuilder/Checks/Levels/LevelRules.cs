/*
 * Checks the table of levels as a whole, then each of its rows, then what each level offers the
 * player. The last part covers whether small things yield enough points for larger ones, and
 * whether the pit, its first prey and the open plots can be seen. What breaks the table's rules is
 * an error, while matters of play and sight are only advice. Sight is judged with a CameraView
 * built from the settings for a given pit position, and random scatterings use fixed seeds.
 */
using System.Numerics;
using Quarn.ContentBuilder.Levels;
using Quarn.ContentBuilder.Shapes;
using Quarn.ContentBuilder.Tables;

namespace Quarn.ContentBuilder.Checks.Levels;

/// <summary>Validates the list of levels, and runs the basic checks of each level.</summary>
internal static class LevelRules
{
    /// <summary>
    /// How many random scatterings are tried; their seeds are 0 to 19.
    /// </summary>
    private const int Scatterings = 20;
    /// <summary>
    /// The least number of level 1 things that the first view should show on average.
    /// </summary>
    private const int ThingsInSight = 4;

    // How high the HUD's panels reach from the lower edge of the picture, also with the tutorial's message, and where those at the upper edge begin.
    private const float LowerPanels = 0.2f;
    private const float Message = 0.32f;
    private const float UpperPanels = 0.89f;

    public static void Check(Sources sources)
    {
        var tables = sources.Tables;
        var pit = new PitLevels(tables);
        OrderHasNoGap(tables);
        EachDescriptionHasOneRow(sources);
        foreach (var level in tables.Rows("quarn_levels"))
        {
            // These two checks cover each row of the table, whether it is active or not.
            PitHasRoom(level, pit);
            RectangleHoldsTheOrigin(level);
        }

        // A level that scatters nothing yet is asked for its rows first.
        foreach (var plan in LevelPlan.All(sources).Where(plan => plan.Scatterings.Any()))
        {
            SmallThingsLeadToLargeOnes(plan, pit);
            // The camera's angle and distance come from settings row 1. Without it the view checks
            // are skipped, but the check of the points above has already run.
            if (tables.Find("quarn_settings", 1) is not { } settings)
                continue;
            var view = ViewFrom(plan.Source.Pit);
            PitIsInSight(plan, view);
            PreyIsInSight(plan, view);
            PlotsAreInSight(plan, ViewFrom);

            // Takes the pit's place as a parameter, because PlotsAreInSight also looks from places
            // other than the start.
            CameraView ViewFrom(Vector2 place) => new(place, settings.Float("camera_vertical_angle"), settings.Float("camera_distance"), CameraView.Upright);
        }
    }

    private static void OrderHasNoGap(SourceTables tables)
    {
        SourceRow[] active = [.. tables.Rows("quarn_levels").Where(level => level.Flag("is_active"))];
        // This also holds for an empty array, so a table without active levels is reported too.
        if (Array.TrueForAll(active, level => level.Flag("is_tutorial_level")))
            tables.Error("quarn_levels", "No active level is left after the tutorial. Give one is_active 1 and is_tutorial_level 0.");
        // The smallest place that no active level has. Orders 0, 1, 1, 5 give 2. If no place is
        // free, the result is 0, but then the orders are complete and no message shows it.
        int free = Enumerable.Range(0, active.Length).Except(active.Select(level => level.Int("order"))).FirstOrDefault();
        var taken = new HashSet<int>();
        foreach (var level in active)
        {
            int order = level.Int("order");
            // The range is tested first, so an order outside it takes no place. Of two equal
            // orders the first passes: with 0, 1, 1, 5 the third and fourth rows are reported.
            level.Need("order", order >= 0 && order < active.Length && taken.Add(order),
                $"a place of its own from 0 to {active.Length - 1}: active levels count 0, 1, 2 … Write {free}.");
        }
    }

    private static void EachDescriptionHasOneRow(Sources sources)
    {
        var levels = sources.Tables.Rows("quarn_levels");
        levels.NeedUnique("A level's scene is made for its own row: copy the description under a new name.", "bundle");
        // A description without a row does no harm to the table, so it gets advice rather than an
        // error.
        foreach (string name in sources.Names("levels", ".json").Except(levels.Select(level => level["bundle"])))
            sources.Problems.Advise(Level.FileOf(name), 1, $"No level has the bundle \"{name}\", so nobody will play it. Add a row to tables/quarn_levels.csv.");
    }

    private static void PitHasRoom(SourceRow level, PitLevels pit)
    {
        foreach (string side in (string[])["size_x", "size_y"])
        {
            // With a minimum of 2 and a largest scale of 3, the maximum has to be above 8; exactly
            // 8 is refused.
            float least = level.Float(side + "_min") + 2 * pit.LargestScale;
            level.Need(side + "_max", level.Float(side + "_max") > least, $"more than {least:0.0#} ({side}_min + twice the pit's largest scale). Raise it.");
        }
    }

    private static void RectangleHoldsTheOrigin(SourceRow level)
    {
        // The edges count as inside, so a rectangle with a corner at the origin passes.
        if (Level.AreaOf(level) is not { X: <= 0, Right: >= 0, Y: <= 0, Top: >= 0 })
            level.Error("Its rectangle has to hold the point [0, 0]: enemies are assembled there, and cannot walk unless they find floor. Change its size_… columns.");
    }

    private static void SmallThingsLeadToLargeOnes(LevelPlan plan, PitLevels pit)
    {
        // Kinds with nothing lying there are dropped: they neither give points nor have to be
        // reachable.
        var stock = plan.Stock.Where(things => things.Amount > 0).ToArray();
        foreach (var resource in stock.Select(things => things.Resource).Distinct())
        {
            int level = resource.Int("level");
            long needed = pit.PointsToReach(level);
            // Only things of a strictly lower level count, because those of the same level cannot
            // be swallowed before it is reached. If level 3 needs 100 points, 30 things of level 1
            // worth 2 and 5 of level 2 worth 6 give 90, which brings the advice. Summing as double
            // avoids an integer overflow.
            double points = stock.Where(things => things.Resource.Int("level") < level).Sum(things => (double)things.Amount * things.Resource.Int("food_value"));
            if (points < needed)
                plan.Advise($"{resource} needs pit level {level}, that is {needed} points, but all smaller things give {points}. Scatter more, or remove it.", "items", resource.Key);
        }
    }

    private static void PitIsInSight(LevelPlan plan, CameraView view)
    {
        // Spots without a model cannot hide anything. A name that occurs in several spots is
        // reported once.
        foreach (var spot in plan.Built().Where(spot => spot.Model != null && view.IsPitHiddenBy(spot.Model, spot.Place)).DistinctBy(spot => spot.Name))
            plan.Advise($"pit is {LevelSource.Shown(plan.Source.Pit)}, where {spot.Name} hides it in the first view. Move it aside, or in front.", "pit");
    }

    private static void PreyIsInSight(LevelPlan plan, CameraView view)
    {
        // Placed items are added to each scattering. If 60 visible level 1 things are counted over
        // the 20 scatterings, the average is 3, which is below ThingsInSight.
        double seen = Enumerable.Range(0, Scatterings)
            .Average(seed => plan.Scatter(new RandomSource(seed)).Concat(plan.PlacedItems).Count(item => item.Resource.Int("level") == 1 && view.Shows(item.Place)));
        if (seen < ThingsInSight)
            plan.Advise($"The first view shows {seen:0.#} things that fit, should show {ThingsInSight}. Scatter more around an item area near the pit (resources_to_spawn), or move one nearer.", "itemAreas");
    }

    /// <summary>No panel may hide an open plot in the first view. The tutorial's has to be seen from wherever the last thing was swallowed, too.</summary>
    private static void PlotsAreInSight(LevelPlan plan, Func<Vector2, CameraView> viewFrom)
    {
        // In the tutorial the pit may stand wherever a thing was scattered, so those places of all
        // the scatterings are tried too. Other levels are judged from the start only.
        var things = plan.IsTutorial ? Enumerable.Range(0, Scatterings).SelectMany(seed => plan.Scatter(new RandomSource(seed))).Select(thing => thing.Place) : [];
        Vector2[] places = [plan.Source.Pit, .. things];
        // Plots with "after" are closed in the first view and need not be seen.
        foreach (var (id, plot) in plan.Source.Plots.Where(plot => plot.Value.After == null))
        {
            // One bad place is enough, so each plot gets at most one piece of advice. The pit's
            // start comes first in the list and is named if it is among the bad places.
            foreach (var place in places.Where(place => IsHidden(viewFrom(place), plot.Place)).Take(1))
                plan.Advise($"With the pit at {LevelSource.Shown(place)}, plot {id} lies under a panel or out of the picture. Move it nearer to the middle of the view.", "plots", id);
        }

        bool IsHidden(CameraView view, Vector2 plot)
        {
            var radius = new Vector2(0, MarkShapes.PlotRadius);
            // The heights of the plot's near and far edges, as shares of the picture's height from
            // its lower edge.
            var (lower, upper) = (view.HeightOf(plot - radius), view.HeightOf(plot + radius));

            // A wide picture has upper panels beside what an upright one shows, too.
            if (lower < 1 && upper > UpperPanels)
                return true;
            // A plot outside the picture counts as hidden only in the tutorial. One that is shown
            // must have its near edge above the lower panels: at 0.25 it passes the ordinary limit
            // of 0.2, but not the tutorial's 0.32.
            return view.Shows(plot, MarkShapes.PlotRadius) ? lower < (plan.IsTutorial ? Message : LowerPanels) : plan.IsTutorial;
        }
    }
}
