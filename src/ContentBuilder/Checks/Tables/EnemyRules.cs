/*
 * Compares the enemies' parameters with the pit's levels, the size of their targets and the
 * navigation agents that carry them. Check computes the pit's levels and the widest target once,
 * then takes three passes: over the enemies with each agent that waves give them, over the waves
 * for mobs that run, and over the agents. The waves tie an enemy and its level to a mob, and so to
 * an agent; an enemy that no wave sends is checked only for its own values and its fit into the
 * pit.
 */
using Quarn.ContentBuilder.Behaviours;
using Quarn.ContentBuilder.Levels;
using Quarn.ContentBuilder.Models;
using Quarn.ContentBuilder.Tables;

namespace Quarn.ContentBuilder.Checks.Tables;

/// <summary>Checks that enemies can be swallowed, reach their targets, and be caught.</summary>
internal static class EnemyRules
{
    /// <summary>The fraction of its attack distance at which an enemy stops walking.</summary>
    private const float Approach = 0.95f;

    public static void Check(Sources sources)
    {
        var tables = sources.Tables;
        var pit = new PitLevels(tables);
        var widest = WidestTarget(sources);
        tables.Rows("quarn_enemy_parameters").NeedUnique("The game takes the first: remove one of the rows.", "enemy", "enemy_level");
        foreach (var enemy in tables.Rows("quarn_enemy_parameters"))
        {
            enemy.NeedAbove0("health", "damage", "attack_delay", "attack_distance", "size", "reward_value");
            FitsIntoThePit(enemy, pit);
            foreach (var agent in AgentsOf(tables, enemy))
            {
                // These two run once for each agent, as the agent's radius and speed enter the
                // sums.
                ReachesItsTarget(enemy, agent, widest);
                CanBeCaught(enemy, agent, pit);
            }
        }

        // Running depends on the mob's behaviour tree and not on the agent alone, so it is checked
        // for each wave.
        foreach (var wave in tables.Rows("quarn_enemy_spawner_settings"))
            RunnerCanBeCaught(sources, wave, pit);

        foreach (var agent in tables.Rows("nav_mesh_agent"))
        {
            agent.NeedAbove0("speed", "angular_speed", "radius", "height", "stopping_distance");
            StopsNearEnough(tables, agent);
        }
    }

    /// <summary>The navigation agents of the mobs as which waves send the enemy at its level. A fast or a wide mob need not suit its other levels.</summary>
    private static IEnumerable<SourceRow> AgentsOf(SourceTables tables, SourceRow enemy) => tables.Rows("quarn_enemy_spawner_settings")
        .Where(wave => wave.Link("enemy") == enemy.Link("enemy") && wave.Int("enemy_level") == enemy.Int("enemy_level"))
        .Select(wave => wave.Link("mob")?.Link("nav_mesh_agent")).OfType<SourceRow>().Distinct();

    /// <summary>
    /// The base is put in front, so there is a target even without any grades, and it wins a tie
    /// because MaxBy keeps the first. A grade whose model is not found counts as radius 0.
    /// </summary>
    private static (string Name, float Radius) WidestTarget(Sources sources)
    {
        var grades = sources.Tables.Rows("quarn_building_grade").Select(grade => ModelSource.OfGrade(grade.Link("buildings")?.Key ?? "", grade.Int("level")));
        return grades.Select(name => (Name: name, Radius: ModelSource.Find(sources, name)?.Radius ?? 0))
            .Prepend((Name: "base", Radius: LevelPlan.BaseRadius(sources))).MaxBy(target => target.Radius);
    }

    private static void FitsIntoThePit(SourceRow enemy, PitLevels pit)
    {
        int level = enemy.Int("enemy_level");
        enemy.Need("enemy_level", pit.Has(level), $"a level of the pit, 1 to {pit.Count}: the one from which it can be swallowed. Take one of these.");
        // RadiusAt must only be asked for a level that the pit has; the error above covers the
        // others.
        if (!pit.Has(level))
            return;
        // At a pit radius of 2.5 the largest size is 0.8 × 2.5 = 2. The tolerance lets a size pass
        // that was copied from the rounded message.
        float largest = 0.8f * pit.RadiusAt(level);
        enemy.Need("size", enemy.Float("size") <= largest + RowNeeds.Tolerance,
            $"at most {largest:0.0#} (0.8 × the pit's radius at level {level}). Lower it, or raise enemy_level.");
    }

    private static void ReachesItsTarget(SourceRow enemy, SourceRow agent, (string Name, float Radius) widest)
    {
        // The enemy halts at 0.95 of its attack distance, measured between centres, so that part
        // must still span both radii. A target of 1.5 and an agent of 0.4 give 1.9 / 0.95 = 2. A
        // distance of 0 or less passes here, since NeedAbove0 has reported it.
        float distance = enemy.Float("attack_distance"), least = (widest.Radius + agent.Float("radius")) / Approach;
        enemy.Need("attack_distance", distance <= 0 || distance > least + RowNeeds.Tolerance,
            $"more than {least:0.0#} ({widest.Name} {widest.Radius:0.0#} + agent {agent["radius"]}, divided by {Approach}). Raise it, or make the {widest.Name} narrower.");
    }

    private static void CanBeCaught(SourceRow enemy, SourceRow agent, PitLevels pit)
    {
        int level = enemy.Int("enemy_level");
        if (!pit.Has(level))
            return;
        float fastest = FastestCaught(enemy, pit);
        // The advice goes to the agent's row, though the limit comes from the enemy and the pit.
        // An agent used by several enemies has to stay below the lowest of their limits.
        agent.Prefer("speed", fastest <= 0 || agent.Float("speed") < fastest,
            $"less than {fastest:0.0#}, or {enemy["enemy"]} of level {level} runs away from the pit. Lower it, or the enemy's size.");
    }

    private static void RunnerCanBeCaught(Sources sources, SourceRow wave, PitLevels pit)
    {
        int level = wave.Int("enemy_level");
        var enemy = sources.Tables.Rows("quarn_enemy_parameters").FirstOrDefault(row => row.Link("enemy") == wave.Link("enemy") && row.Int("enemy_level") == level);
        // A RunSpeed of 1 or less is no faster than the agent's own speed, which CanBeCaught has
        // compared already.
        if (enemy == null || !pit.Has(level) || wave.Link("mob")?.Link("nav_mesh_agent") is not { } agent || TreeSource.Of(sources, wave.Link("mob")) is not { RunSpeed: > 1 } tree)
            return;
        // RunSpeed multiplies the agent's speed, so the limit is divided by that speed. If the pit
        // catches up to 5.4 and the agent walks at 3, the limit is 1.8, and a tree that runs at 2
        // is reported.
        float most = FastestCaught(enemy, pit) / agent.Float("speed");
        if (most > 0 && tree.RunSpeed >= most)
            wave.Advise($"{tree.File} lets {wave["mob"]} run at speed {tree.RunSpeed}, should be less than {most:0.0#}, or it runs away from a pit of level {level}. Lower it, or the enemy's size.");
    }

    /// <summary>The highest speed at which the pit still catches the enemy, in units a second at size 1: a larger figure takes larger steps.</summary>
    private static float FastestCaught(SourceRow enemy, PitLevels pit) => 0.9f * pit[enemy.Int("enemy_level")].Float("movement_speed") / enemy.Float("size");

    private static void StopsNearEnough(SourceTables tables, SourceRow agent)
    {
        var distances = tables.Rows("quarn_enemy_parameters").Where(enemy => AgentsOf(tables, enemy).Contains(agent)).Select(enemy => enemy.Float("attack_distance"));
        // The enemy with the shortest reach sets the limit for a shared agent: at 2 it is 0.05 × 2
        // = 0.1, the part of the reach left over by Approach. An agent that no enemy uses gets a
        // limit so high that it passes.
        float nearest = distances.Where(distance => distance > 0).DefaultIfEmpty(float.MaxValue).Min(), most = (1 - Approach) * nearest;
        agent.Need("stopping_distance", agent.Float("stopping_distance") < most,
            $"less than {most:0.0##} (0.05 × the attack_distance {nearest}), or enemies stop out of reach. Lower it.");
    }
}
