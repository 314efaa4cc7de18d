/*
 * Checks the price rows by themselves, then, level by level, how buildings, plots and price rows
 * fit together. A level names a group, the group's rows hold the prices, and each plot in the
 * description finds its row by id and its building by name. These links are checked in both
 * directions, so that neither a plot without a row nor a row without a plot goes unnoticed.
 * Missing links are possible throughout, and a check that needs one reports it or passes over it.
 * Prices beyond the level's supply get advice; the rest are errors.
 */
using System.Numerics;
using Quarn.ContentBuilder.Levels;
using Quarn.ContentBuilder.Tables;

namespace Quarn.ContentBuilder.Checks.Levels;

/// <summary>Validates buildings, the plots at which they are paid, and their prices.</summary>
internal static class PlotRules
{
    private const string Table = "interactive_objects";
    private const string Group = "interactive_objects_group";

    /// <summary>The share of a level's resources that prices may add up to: nobody gathers everything.</summary>
    private const float Affordable = 0.85f;

    /// <summary>How far circles may reach into each other: so that two walls can join like the pieces of one.</summary>
    private const float Joint = 0.2f;

    public static void Check(Sources sources)
    {
        foreach (var row in sources.Tables.Rows(Table))
        {
            row.NeedAbove0("price");
            // NeedAbove0 has already asked for more than 0, so a keystone's price can only be 1.
            // For other rows, a missing money type passes this check.
            if (row.Link("money_type")?.Id == GameIds.Keystone)
                row.Need("price", row.Int("price") <= 1, "1: a keystone in a half-paid plot would be lost with the level. Write 1.");
            else
                row.Need("money_type", row.Link("money_type")?.Id is null or GameIds.Moss or GameIds.Ember, "money 1 or 2 from the cargo, or the keystone. Take one of these.");
        }

        // Levels without a group are left out, as they would otherwise count as sharing an empty
        // one.
        sources.Tables.Rows("quarn_levels").Where(level => level.Has(Group)).NeedUnique($"Each level has plots of its own: add a row to {Group}, and name it here.", Group);
        foreach (var plan in LevelPlan.All(sources))
        {
            BuiltThingsLieInside(plan);
            BuildingsLieApart(plan);
            foreach (var (name, building) in plan.Source.Buildings)
                BuildingHasItsGrades(plan, name, building);
            foreach (var (id, plot) in plan.Source.Plots)
            {
                PlotHasRow(plan, id);
                PlotHasBuilding(plan, id, plot);
                BlockerComesEarlier(plan, id, plot);
            }

            RowsHavePlots(plan);
            // The tutorial is exempt from the comparison of prices with what lies in the level.
            if (!plan.IsTutorial)
                PricesCanBePaid(plan);
        }
    }

    private static void BuiltThingsLieInside(LevelPlan plan)
    {
        // With radius 0 only the centre has to be inside, so a wall may reach over the edge.
        foreach (var spot in plan.Built().Where(spot => !plan.Holds(spot.Place, 0)).DistinctBy(spot => spot.Name))
            plan.Error($"At {LevelSource.Shown(spot.Place)}, {spot.Name} is outside {plan.Rectangle}. Move it inwards, or make the level larger.", spot.Path);
    }

    /// <summary>From each other, the base and all plots. Plots may share a place, because one may open after the other.</summary>
    private static void BuildingsLieApart(LevelPlan plan)
    {
        // Each spot is compared with those before it, so a pair is found once and reported at the
        // later spot. Spots of the same name do not count against each other. With radii 2 and 1.5
        // the centres may be as near as 3.3: at 3.4 they pass, at 3.2 they overlap.
        LevelPlan.Spot[] spots = [.. plan.Built()];
        var overlaps = spots.SelectMany((spot, index) => spots.Take(index)
            .Where(other => other.Path[0] is not "plots" && other.Name != spot.Name
                && Vector2.Distance(other.Place, spot.Place) < other.Radius + spot.Radius - Joint)
            .Select(other => (spot, other)));
        // A building of many pieces gets one error, for the first overlap found.
        foreach (var (spot, other) in overlaps.DistinctBy(pair => pair.spot.Name))
            plan.Error($"At {LevelSource.Shown(spot.Place)}, {spot.Name} overlaps {other.Name}. Move one of them away.", spot.Path);
    }

    private static void BuildingHasItsGrades(LevelPlan plan, string name, BuildingPlace building)
    {
        var tables = plan.Sources.Tables;
        // Each plot that names the building raises it by one grade, and one that stands from the
        // start already has its first. A standing building with two plots therefore reaches grade
        // 3. Max makes even a building without plots need one grade.
        int grades = building.Grades(tables).Count(), reached = Math.Max(1, plan.Source.Plots.Values.Count(plot => plot.Building == name) + (building.Stands ? 1 : 0));
        // The kind comes first, since an unknown one would otherwise be reported as having too few
        // grades.
        if (tables.Find("quarn_buildings", building.Kind)?.Key != building.Kind)
            plan.Error($"Building \"{name}\" is a \"{building.Kind}\", but quarn_buildings has no such row. {Spelling.Suggest(building.Kind, tables.Rows("quarn_buildings").Select(row => row.Key))}", "buildings", name);
        else if (reached > grades)
            plan.Error($"Building \"{name}\" can reach grade {reached}, but a {building.Kind} has {grades}. Remove a plot, or add a row to quarn_building_grade.", "buildings", name);
    }

    private static void PlotHasRow(LevelPlan plan, string id)
    {
        var tables = plan.Sources.Tables;
        // Goes from the level's group to the plot's row to that row's group, and reports the first
        // link that fails. A row without a valid group is not reported here.
        if (plan.Row.Link(Group) is not { } group)
            plan.Row.Need(Group, isSound: false, $"the group of its plots. Add a row to {Group}, and name it here.");
        else if (tables.Find(Table, id) is not { } row)
            plan.Error($"Plot {id} has no price. Add a row with id {id} and group {group} to tables/{Table}.csv.", "plots", id);
        else if (row.Link("group") is { } other && other != group)
            plan.Error($"Plot {id} has the row of group {other}, but this level's is {group}. Take a free id, and add its row to tables/{Table}.csv.", "plots", id);
    }

    private static void PlotHasBuilding(LevelPlan plan, string id, PlotPlace plot)
    {
        if (!plan.Source.Buildings.ContainsKey(plot.Building))
            plan.Error($"Plot {id} pays for \"{plot.Building}\", but the level has no such building. {Spelling.Suggest(plot.Building, plan.Source.Buildings.Keys)}", "plots", id);
    }

    /// <summary>A plot's blocker must come earlier. That rules out cycles, and leaves the first plot, which the tutorial points at, open.</summary>
    private static void BlockerComesEarlier(LevelPlan plan, string id, PlotPlace plot)
    {
        // Relies on Plots keeping the order of the description. For the third of plots 1, 2 and 3
        // the earlier ones are 1 and 2, so it may name neither itself nor a later one.
        string[] earlier = [.. plan.Source.Plots.Keys.TakeWhile(other => other != id)];
        string remedy = earlier.Length == 0 ? "Remove \"after\": the first plot is open." : $"Take one of {string.Join(", ", earlier)}.";
        if (plot.After != null && !earlier.Contains(plot.After))
            plan.Error($"Plot {id} comes after {plot.After}, but no such plot stands before it. {remedy}", "plots", id);
    }

    private static void RowsHavePlots(LevelPlan plan)
    {
        // A group that two levels share has been refused, and its rows are the first one's.
        if (plan.Row.Link(Group) is not { } group || plan.Sources.Tables.Rows("quarn_levels", Group, group).First() != plan.Row)
            return;
        // What remains are the rows of this level's group that no plot of the description uses.
        foreach (var row in plan.Sources.Tables.Rows(Table, "group", group).Except(plan.Plots))
            row.Error($"{plan.File} has no plot {row.Id}. Add it there, or remove this row.");
    }

    private static void PricesCanBePaid(LevelPlan plan)
    {
        // A copied description still names the plots of its original, whose prices are not at fault.
        var own = plan.Plots.Where(plot => plot.Link("group") == plan.Row.Link(Group));
        // Each money is compared with its own supply. Keystones and rows without a valid money
        // type are left out, as they are not gathered from the cargo.
        foreach (var plots in own.GroupBy(plot => plot.Link("money_type")).Where(plots => plots.Key?.Id is GameIds.Moss or GameIds.Ember))
        {
            // The sum is made in long, so that large prices cannot overflow.
            long price = plots.Sum(plot => (long)plot.Int("price")), lying = plan.AmountOf(plots.Key!.Id);
            // With 100 lying in the level, prices of 80 in all pass and 90 bring the advice. It is
            // placed on the last row of that money.
            if (price > Affordable * lying)
                plots.Last().Advise($"The plots of {plan.Row} cost {price} {plots.Key}, more than 85 % of the {lying} that lie there. Lower a price, or scatter more.");
        }
    }
}
