/*
 * Checks the spawner rows in two passes. The first needs only the tables and compares each row
 * with the enemy's parameters, the mob and the level's quests. The second goes through the level
 * plans, because the enemy points to which spawner_number refers are listed there, and checks the
 * points themselves before the rows that use them. A rule whose links cannot be followed returns
 * without a message.
 */
using Quarn.ContentBuilder.Levels;
using Quarn.ContentBuilder.Tables;

namespace Quarn.ContentBuilder.Checks.Levels;

/// <summary>Validates where and when enemies spawn. That they can walk from there is checked when the navigation mesh is baked.</summary>
internal static class SpawnerRules
{
    private const string Table = "quarn_enemy_spawner_settings";

    public static void Check(Sources sources)
    {
        foreach (var spawner in sources.Tables.Rows(Table))
        {
            spawner.NeedAbove0("spawn_time");
            EnemyHasParameters(sources.Tables, spawner);
            EnemyFitsItsMob(spawner);
            QuestStartsIt(sources.Tables, spawner);
        }

        foreach (var plan in LevelPlan.All(sources))
        {
            GatesLieOutside(plan);
            foreach (var spawner in sources.Tables.Rows(Table, "level", plan.Row))
                GateExists(plan, spawner);
        }
    }

    private static void EnemyHasParameters(SourceTables tables, SourceRow spawner)
    {
        if (spawner.Link("enemy") is not { } enemy || tables.Csv("quarn_enemy_parameters").IsBroken)
            return;
        // The pair of enemy and level must exist: a row for the same enemy at another level is not
        // enough.
        bool isKnown = tables.Rows("quarn_enemy_parameters", "enemy", enemy).Any(row => row.Int("enemy_level") == spawner.Int("enemy_level"));
        spawner.Need("enemy_level", isKnown, $"a level that {enemy} has in quarn_enemy_parameters. Take another, or add the row there.");
    }

    /// <summary>Mallets would strike from afar, and shots begin at the wall.</summary>
    private static void EnemyFitsItsMob(SourceRow spawner)
    {
        // Compares the ids behind mob_type and enemy_type, and only if all four links can be
        // followed.
        if (spawner.Link("mob") is { } mob && mob.Link("mob_type") is { } fights && spawner.Link("enemy")?.Link("enemy_type") is { } reaches)
            spawner.Need("enemy", fights.Id == reaches.Id, $"one of enemy_type {fights}, like the mob {mob}. Change one of the two.");
    }

    private static void QuestStartsIt(SourceTables tables, SourceRow spawner)
    {
        if (spawner.Link("level") is not { } level)
            return;

        // The first quest has begun before the spawners listen.
        int[] starts = [0, .. tables.Rows("quarn_quest_settings", "level", level).Skip(1).Select(quest => quest.Id)];
        spawner.Need("start_quest_id", starts.Contains(spawner.Int("start_quest_id")),
            $"0 or a quest of {level}, but not its first: that wave would be forgotten. Take one of {string.Join(", ", starts)}.");
    }

    private static void GatesLieOutside(LevelPlan plan)
    {
        // The index goes into the message and the error's position, and it is also the number that
        // a spawner row uses, so moving a point in the list redirects its spawners.
        foreach (var (number, gate) in plan.Source.EnemyPoints.Index())
        {
            string point = $"Enemy point {number} is {LevelSource.Shown(gate)}";
            // The two cases exclude each other, so a point gets one message at most.
            if (plan.Holds(gate, 0))
                plan.Error($"{point}, inside {plan.Rectangle}, where the pit could wait under it. Move it 1 beyond the border.", "enemyPoints", number);
            else if (!NavigationParts.IsOnFloor(plan.Area, gate))
                plan.Error($"{point}, off the floor. Move it 1 beyond the border of {plan.Rectangle}, and away from the corners.", "enemyPoints", number);
        }
    }

    private static void GateExists(LevelPlan plan, SourceRow spawner) => spawner.Need("spawner_number", plan.GateOf(spawner) != null,
        $"0 to {plan.Source.EnemyPoints.Length - 1}: {plan.File} has no more enemyPoints. Take one of these, or add a point.");
}
