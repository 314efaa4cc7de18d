/*
 * Checks each level plan in turn: its scattering rows first, then the items placed by hand, then
 * the pit's start. Everything is treated as a circle on the floor, and distances are measured
 * between the circles' edges. Problems are reported at the table row or at the path in the level's
 * description that causes them, and checking goes on after each one. The methods share no state,
 * but the row checks skip what they cannot look up, because a missing link or area is possible
 * here.
 */
using System.Numerics;
using Quarn.ContentBuilder.Levels;
using Quarn.ContentBuilder.Models;
using Quarn.ContentBuilder.Tables;

namespace Quarn.ContentBuilder.Checks.Levels;

/// <summary>Validates the positions of a level's items: those that rows scatter, and those that the description places.</summary>
internal static class ItemRules
{
    private const float Gap = 0.3f;
    private const float PitRadius = 1;

    public static void Check(Sources sources)
    {
        foreach (var plan in LevelPlan.All(sources))
        {
            BothMoneysAreListed(plan);
            foreach (var row in plan.Scatterings)
            {
                row.Need("amount", row.Int("amount") >= 0, "0 or more. Raise it.");
                // The comparison is made only if the item's model file exists; otherwise there is
                // no look to compare with.
                if (row.Link("resource") is { } resource && resource.Link("item") is { } item && sources.Exists(ModelSource.FileOf(item["bundle"])))
                    row.Need("resource", resource.Key == item["bundle"], $"{item["bundle"]}: all scattered {item} looks like that. Place other things under \"items\" in {plan.File}.");
                AreaIsFree(plan, row);
                AreaHasRoom(plan, row);
            }

            ItemsAreKnown(plan);
            ItemsLieApart(plan);
            PitStartsOnFreeFloor(plan);
        }
    }

    /// <summary>The client loads a currency's graphics only for the levels that list it.</summary>
    private static void BothMoneysAreListed(LevelPlan plan)
    {
        // Rows with a broken or missing link count as money 0. The amount is not looked at, so a
        // row with amount 0 is enough to list its money.
        var listed = plan.Scatterings.Select(row => row.Link("resource")?.Link("item")?.Link("money_type")?.Id ?? 0);
        foreach (int money in GameIds.Cargo.Except(listed))
            plan.Row.Error($"It scatters nothing of money {plan.Sources.Tables.Find("money", money)?.Key ?? money.ToString()}. Add a row to resources_to_spawn; its amount may be 0.");
    }

    private static void AreaIsFree(LevelPlan plan, SourceRow row)
    {
        // No point belongs to the row's spawner_number, so there is no circle to check.
        if (plan.AreaOf(row) is not { } middle)
        {
            row.Need("spawner_number", isSound: false, $"0 to {plan.Source.ItemAreas.Length - 1}: {plan.File} has no more itemAreas. Take one of these, or add a point.");
            return;
        }

        // toPit runs from the area's middle to the edge of the pit's opening. With the middle 5
        // away from the pit it is 4, and a radius of 4 is already too large.
        float radius = row.Float("spaw_area_radius"), toPit = Vector2.Distance(middle, plan.Source.Pit) - PitRadius;
        string area = $"area {row.Int("spawner_number")} at {LevelSource.Shown(middle)}";
        row.Need("spaw_area_radius", plan.Holds(middle, radius), $"a circle around {area} that stays inside {plan.Rectangle}. Lower it, or move the point in {plan.File}.");
        row.Need("spaw_area_radius", radius < toPit, $"less than {toPit:0.0#}, or {area} reaches the pit's start. Lower it, or move the point in {plan.File}.");
    }

    private static void AreaHasRoom(LevelPlan plan, SourceRow row)
    {
        float radius = row.Float("spaw_area_radius"), growth = 1 + plan.MarginPercent / 100;
        // Counts this row and the others at the same point whose circle is no larger, since those
        // lie wholly inside this one. Rows with a larger circle are left out here, and include
        // this row when their own turn comes.
        var sharing = plan.Scatterings.Where(other => other.Int("spawner_number") == row.Int("spawner_number") && other.Float("spaw_area_radius") <= radius);
        float covered = sharing.Sum(other => other.Link("resource") is { } resource ? other.Int("amount") * MathF.Pow(plan.RadiusOf(resource) * growth, 2) : 0);
        // Built things count by the share of their diameter inside the circle. A spot of radius 1
        // whose centre is on the edge of a circle of radius 5 counts (5 + 1 - 5) / 2, a half.
        float built = plan.AreaOf(row) is { } middle ? plan.Built().Sum(spot => MathF.Pow(spot.Radius * growth, 2) * PartInside(spot, middle, radius)) : 0;
        // Solves covered <= (radius² - built) / 4 for the radius; pi cancels because all areas are
        // circles. With covered 4 and built 9 the least radius is √25 = 5: of 25, 16 are free, and
        // 4 is a quarter of that. Max keeps negative amounts, which have an error of their own,
        // from making the root invalid.
        float least = MathF.Sqrt(4 * MathF.Max(covered, 0) + built);
        row.Need("spaw_area_radius", radius >= least - RowNeeds.Tolerance,
            $"{least:0.0#} or more, so that the things of this point cover only a quarter of what is not built on. Raise it, or lower amount.");
    }

    /// <summary>How much of a spot's diameter lies in a circle, from 0 to 1.</summary>
    private static float PartInside(LevelPlan.Spot spot, Vector2 middle, float radius) =>
        spot.Radius > 0 ? Math.Clamp((radius + spot.Radius - Vector2.Distance(spot.Place, middle)) / (2 * spot.Radius), 0, 1) : 0;

    private static void ItemsAreKnown(LevelPlan plan)
    {
        var tables = plan.Sources.Tables;
        // The key found has to equal the name exactly. If the table itself is broken, nothing is
        // reported, as the names could not be judged.
        foreach (string name in plan.Source.Items.Keys.Where(name => tables.Find("quarn_resource", name)?.Key != name && !tables.Csv("quarn_resource").IsBroken))
            plan.Error($"items has \"{name}\", but quarn_resource has no such row. {Spelling.Suggest(name, tables.Rows("quarn_resource").Select(row => row.Key))}", "items", name);
    }

    private static void ItemsLieApart(LevelPlan plan)
    {
        // Starts with the built things and grows by each item, so each pair of items is compared
        // once and the later one gets the error.
        List<LevelPlan.Spot> taken = [.. plan.Built()];
        foreach (var item in plan.PlacedItems)
        {
            string name = $"{item.Resource} at {LevelSource.Shown(item.Place)}";
            // An item that sticks out is not also checked for its gap, which moving it would
            // change anyway.
            if (!plan.Holds(item.Place, item.Radius))
                plan.Error($"{name} is not inside {plan.Rectangle} with its whole foot of {2 * item.Radius}, so the pit cannot get under it. Move it inwards.", "items", item.Resource.Key, item.Number);
            else if (taken.Find(spot => GapBetween(spot, item.Place, item.Radius) < Gap - RowNeeds.Tolerance) is { } near)
                plan.Error($"{name} is {GapBetween(near, item.Place, item.Radius):0.0#} from {near.Name}, needs {Gap}. Move it away.", "items", item.Resource.Key, item.Number);
            // Items with an error are added as well, so that later ones still keep their distance
            // from them.
            taken.Add(new LevelPlan.Spot(name, item.Place, item.Radius));
        }
    }

    /// <summary>
    /// Unlike the items, the pit needs no gap: touching a spot is allowed, and only overlapping one
    /// is an error.
    /// </summary>
    private static void PitStartsOnFreeFloor(LevelPlan plan)
    {
        var pit = plan.Source.Pit;
        var spots = plan.Built().Concat(plan.PlacedItems.Select(item => new LevelPlan.Spot(item.Resource.Key, item.Place, item.Radius)));
        if (!plan.Holds(pit, PitRadius))
            plan.Error($"pit is {LevelSource.Shown(pit)}, not inside {plan.Rectangle} with its whole opening. Move it inwards.", "pit");
        else if (spots.FirstOrDefault(spot => GapBetween(spot, pit, PitRadius) < 0) is { } above)
            plan.Error($"pit is {LevelSource.Shown(pit)}, under {above.Name}. Move it onto free floor.", "pit");
    }

    /// <summary>
    /// The distance from edge to edge, below 0 if the circles overlap. Centres 3 apart with radii 1
    /// and 1.5 leave a gap of 0.5.
    /// </summary>
    private static float GapBetween(LevelPlan.Spot spot, Vector2 place, float radius) => Vector2.Distance(spot.Place, place) - spot.Radius - radius;
}
