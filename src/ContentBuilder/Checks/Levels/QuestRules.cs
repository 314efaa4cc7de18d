/*
 * Compares what each level's quests ask for with what the tables and the level's plan supply, and
 * reports a mismatch on the row concerned. Check goes through the levels, fetches the quests of
 * each, and hands them one at a time to small rules, several of which return at once unless the
 * quest has their type. Rules that need only the tables come first; those that count things and
 * plots need a LevelPlan and are skipped without one. The rules hand nothing to each other, so a
 * quest can collect several errors in one run.
 */
using Quarn.ContentBuilder.Levels;
using Quarn.ContentBuilder.Tables;

namespace Quarn.ContentBuilder.Checks.Levels;

/// <summary>Checks that each quest can be finished with what its level has.</summary>
internal static class QuestRules
{
    /// <summary>
    /// These are ids of the rows that quest_type links to. Type 4 passes the range check in Check,
    /// but no rule here treats it specially.
    /// </summary>
    private const int Wait = 1, Collect = 2, Kill = 3, Defend = 5, Build = 6;

    /// <summary>The factor by which a level's supply must exceed what a quest asks for, so that some may get lost.</summary>
    private const float Plenty = 1.5f;

    /// <summary>The quests that the tutorial's steps wait for.</summary>
    private static readonly (int Id, int Type)[] Tutorial = [(9, Collect), (10, Build), (11, Defend)];

    public static void Check(Sources sources)
    {
        foreach (var level in sources.Tables.Rows("quarn_levels"))
        {
            SourceRow[] quests = [.. sources.Tables.Rows("quarn_quest_settings", "level", level)];
            // The last quest is found by its position, so the order of the rows decides which one
            // must not be of type Build.
            if (quests.Length == 0)
                level.Error("It has no quest, so it never ends. Add rows to quarn_quest_settings.");
            else
                quests[^1].Need("quest_type", TypeOf(quests[^1]) != Build,
                    "another type for a level's last quest: plots take money while the game is paused, which would win the level. Add a quest behind it.");
            OnlyTheTutorialHasItsQuests(level, quests);
            var plan = LevelPlan.Of(sources, level);
            foreach (var quest in quests)
            {
                quest.NeedAbove0("complete_value");
                quest.Need("quest_type", TypeOf(quest) <= Build, "a type with an id from 1 to 6: the game knows no others. Take one of these.");
                WaitingFollowsDefence(quest, quests);
                EnoughEnemiesCome(sources.Tables, level, quest, isFirst: quest == quests[0]);
                DefenceHasAttackers(sources.Tables, level, quest);
                // Without a plan there are no things or plots to count, so only the rules above
                // can judge the quest.
                if (plan == null)
                    continue;
                EnoughCanBeBuilt(plan, quest);
                EnoughPlotsCanBePaid(plan, quest);
                if (quest.Id == Tutorial[0].Id)
                    FirstStepPaysForTheSecond(plan, quest);
                // The tutorial is exempt from the reserves demanded below: its first plot has to
                // cost exactly what is collected, which the rule above checks.
                if (plan.IsTutorial)
                    continue;
                EnoughThingsLie(plan, quest);
                PricesAreEasilyGathered(plan, quest);
            }
        }
    }

    /// <summary>
    /// Gives 0 for a link that leads nowhere. That matches none of the constants and passes the
    /// upper limit in Check, so such a quest sets off no rule that depends on a type.
    /// </summary>
    private static int TypeOf(SourceRow quest) => quest.Link("quest_type")?.Id ?? 0;

    /// <summary>
    /// Works in both directions: other levels must not use the tutorial's ids, and the tutorial
    /// must have exactly these ids and types. SequenceEqual also compares order and count, so 9,
    /// 11, 10 fails, and so does a fourth quest.
    /// </summary>
    private static void OnlyTheTutorialHasItsQuests(SourceRow level, SourceRow[] quests)
    {
        if (!level.Flag("is_tutorial_level"))
        {
            foreach (var quest in quests)
                quest.Need("id", Array.TrueForAll(Tutorial, step => step.Id != quest.Id), "another number: 9, 10 and 11 start the tutorial's steps. Take a free one.");
        }
        else if (!quests.Select(quest => (quest.Id, TypeOf(quest))).SequenceEqual(Tutorial))
        {
            string found = string.Join(", ", quests.Select(quest => $"{quest.Id} ({quest["quest_type"]})").DefaultIfEmpty("none"));
            level.Error($"is_tutorial_level is 1 and its quests are {found}, but the tutorial needs 9 (collect), 10 (build) and 11 (defend). Give it these in quarn_quest_settings, or write 0.");
        }
    }

    /// <summary>
    /// Before means a lower id here, not an earlier row: a Wait quest 14 is sound if the same level
    /// has a Defend quest 12.
    /// </summary>
    private static void WaitingFollowsDefence(SourceRow quest, SourceRow[] quests) => quest.Need("quest_type",
        TypeOf(quest) != Wait || Array.Exists(quests, other => other.Id < quest.Id && TypeOf(other) == Defend), "a quest to defend before it, or it never counts. Move it behind one.");

    private static void EnoughEnemiesCome(SourceTables tables, SourceRow level, SourceRow quest, bool isFirst)
    {
        if (TypeOf(quest) != Kill)
            return;

        // The waves of the first quest begin with the level.
        int start = isFirst ? 0 : quest.Id;
        // Only waves that start with this very quest count, and only enemies of level 1. A
        // spawn_time of 10 with a step of 3 gives 10 / 3, rounded up to 4 enemies; a step of 0
        // means a single one.
        float enemies = tables.Rows("quarn_enemy_spawner_settings", "level", level).Where(row => row.Int("start_quest_id") == start && row.Int("enemy_level") == 1)
            .Sum(row => row.Float("spawn_time_step") > 0 ? MathF.Ceiling(row.Float("spawn_time") / row.Float("spawn_time_step")) : 1);
        NeedPlenty(quest, enemies, $"its spawners bring {enemies} enemies of level 1. Lower it, or let more come.");
    }

    private static void DefenceHasAttackers(SourceTables tables, SourceRow level, SourceRow quest)
    {
        const string waves = "quarn_enemy_spawner_settings";
        // Any wave that starts with this quest or an earlier one is enough, including those with
        // start 0. A broken table is passed over, because waves missing from it would prove
        // nothing.
        if (TypeOf(quest) == Defend && !tables.Csv(waves).IsBroken && !tables.Rows(waves, "level", level).Any(wave => wave.Int("start_quest_id") <= quest.Id))
            quest.Advise($"The base is to be defended, but no enemy has come by then. Add rows for {level} to {waves}.");
    }

    /// <summary>A plot opens only when the one that it comes after is paid, so a cheap plot behind an expensive one is of no use.</summary>
    private static void EnoughPlotsCanBePaid(LevelPlan plan, SourceRow quest)
    {
        if (TypeOf(quest) != Build)
            return;
        // Maps each plot to the whole chain that must be paid to get it, itself last. If b comes
        // after a, and c after b, then c maps to a, b, c.
        var costs = new Dictionary<string, SourceRow[]>();
        // A chain is built from the one stored for the plot before, so that plot has to be listed
        // earlier; otherwise the chain starts anew with this plot.
        foreach (var (id, place) in plan.Source.Plots)
        {
            if (plan.Sources.Tables.Find("interactive_objects", id) is { } plot)
                costs[id] = [.. costs.GetValueOrDefault(place.After ?? "", []), plot];
        }

        string[] tooDear = [.. costs.Keys.Where(id => !CanBePaid(costs[id]))];
        // Plots that are too dear matter only if too few others remain. With 5 plots of which 2
        // are too dear, a complete_value of 3 passes and 4 is an error.
        if (tooDear.Length > 0 && costs.Count - tooDear.Length < quest.Int("complete_value"))
            quest.Error($"It cannot be finished: the level holds too little to pay for plot {string.Join(", ", tooDear)}, with the plots that come first. Lower the prices, or scatter more.");

        // Each chain is weighed by itself against the level's stock, separately for each type of
        // money. Prices are summed as long, so that large ones cannot overflow.
        bool CanBePaid(SourceRow[] plots) => plots.GroupBy(plot => plot.Link("money_type")?.Id ?? 0).All(same => same.Sum(plot => (long)plot.Int("price")) <= plan.AmountOf(same.Key));
    }

    private static void EnoughThingsLie(LevelPlan plan, SourceRow quest)
    {
        if (TypeOf(quest) != Collect)
            return;
        long lying = plan.Stock.Sum(things => things.Amount);
        NeedPlenty(quest, lying, $"the level holds {lying} things. Lower it, or scatter more.");
    }

    /// <summary>
    /// With 20 offered, the message allows (int)(20 / 1.5) = 13. That passes, as 13 × 1.5 = 19.5,
    /// while 14 would need 21.
    /// </summary>
    private static void NeedPlenty(SourceRow quest, float offered, string reason) =>
        quest.Need("complete_value", quest.Int("complete_value") * Plenty <= offered, $"at most {(int)(offered / Plenty)} (two thirds): {reason}");

    /// <summary>The plots that cost no keystone: a level has to be winnable without keystones.</summary>
    private static IEnumerable<SourceRow> CargoPlots(LevelPlan plan) => plan.Plots.Where(plot => plot.Link("money_type")?.Id != GameIds.Keystone);

    private static void EnoughCanBeBuilt(LevelPlan plan, SourceRow quest)
    {
        if (TypeOf(quest) != Build)
            return;
        // Plots for keystones are left out, so a quest cannot rely on them even where the level
        // has enough plots in all.
        int plots = CargoPlots(plan).Count();
        quest.Need("complete_value", quest.Int("complete_value") <= plots, $"at most {plots}, the plots of its level. Lower it, or add plots.");
    }

    private static void PricesAreEasilyGathered(LevelPlan plan, SourceRow quest)
    {
        if (TypeOf(quest) != Build)
            return;
        // Takes as many of the cheapest plots as the quest wants, then sums their prices for each
        // money. With prices 10, 20 and 50 in one money and a complete_value of 2, the price is 30
        // and 60 must lie in the level. The order in which plots open is left to
        // EnoughPlotsCanBePaid.
        foreach (var prices in CargoPlots(plan).OrderBy(plot => plot.Int("price")).Take(quest.Int("complete_value")).GroupBy(plot => plot.Link("money_type")))
        {
            if (prices.Key is not { } money)
                continue;
            long price = prices.Sum(plot => (long)plot.Int("price")), lying = plan.AmountOf(money.Id);
            if (lying < 2 * price)
                quest.Error($"Its cheapest plots cost {price} {money}, and the level holds {lying}; it needs twice the price. Scatter more, or lower the prices.");
        }

        long things = plan.Stock.Sum(things => things.Amount);
        // A capacity of 0, or a missing settings row, turns this check off. Things of every type
        // count, since they share the cargo.
        if (plan.Sources.Tables.Find("quarn_settings", 1)?.Int("max_resources_capacity") is > 0 and var capacity && things > capacity)
            quest.Error($"Its level holds {things} things, the cargo only {capacity}: what the plots need could be wasted. Scatter fewer, or raise max_resources_capacity.");
    }

    /// <summary>The tutorial needs no reserve of things: each has an arrow, and those left over only hide the next step.</summary>
    private static void FirstStepPaysForTheSecond(LevelPlan plan, SourceRow quest)
    {
        if (plan.Plots.FirstOrDefault() is not { } plot || plot.Link("money_type") is not { } money)
            return;
        int collected = quest.Int("complete_value");
        // Both directions matter, so the price is compared for equality and not as a limit.
        plot.Need("price", plot.Int("price") == collected,
            $"{collected}, what quest {quest.Id} collects: a cheaper plot is built before the next quest counts, a dearer one cannot be paid. Write that.");

        long things = plan.Stock.Sum(things => things.Amount), paying = plan.AmountOf(money.Id), prices = plan.Plots.Sum(other => (long)other.Int("price"));
        // The quest counts things of any type, but the plot takes only one. If 10 must be
        // collected and 2 of them are of another type, only 8 can go towards a price of 10.
        if (paying < things)
            quest.Error($"It counts all things, but only {paying} of {things} are the {money} that plot {plot.Id} takes, so the tutorial can stall. Remove the others.");
        // The first plot's price is settled above; this makes sure that the later plots can be
        // paid as well.
        if (paying < prices)
            quest.Error($"The tutorial's plots cost {prices}, and the level holds {paying} {money}. Scatter more.");
    }
}
