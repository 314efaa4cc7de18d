/*
 * Goes through the buildings and checks the grades of each against their position, their model
 * files and, if the building shoots, the values that a turret needs. Whether it shoots is decided
 * once from all its grades, before any of them is judged.
 */
using Quarn.ContentBuilder.Models;
using Quarn.ContentBuilder.Tables;

namespace Quarn.ContentBuilder.Checks.Tables;

/// <summary>Validates the grades of turrets and walls.</summary>
internal static class BuildingRules
{
    private static readonly string[] Shooting = ["damage", "attack_delay", "range", "projectile_speed"];

    public static void Check(Sources sources)
    {
        foreach (var building in sources.Tables.Rows("quarn_buildings"))
        {
            SourceRow[] grades = [.. sources.Tables.Rows("quarn_building_grade", "buildings", building)];
            // One value other than 0 in any grade makes the whole building a turret, so a grade
            // left at 0 is reported. A wall has 0 in all four columns in all its grades.
            bool shoots = Array.Exists(grades, grade => Array.Exists(Shooting, column => grade.Float(column) != 0));
            for (int i = 0; i < grades.Length; i++)
            {
                grades[i].Need("level", grades[i].Int("level") == i + 1, $"{i + 1}: the grades of a building count 1, 2, 3 … in the order of their ids. Write that.");
                grades[i].NeedAbove0("durability");
                // The model is looked up by position, not by the level column, so a wrong level
                // does not cause a second error about a missing look.
                GradeHasModel(sources, grades[i], ModelSource.OfGrade(building.Key, i + 1));
                if (shoots)
                    TurretCanShoot(sources, grades[i], ModelSource.OfGrade(building.Key, i + 1), needsHead: !ModelSource.IsLightningTower(sources, building.Key));
            }
        }
    }

    private static void TurretCanShoot(Sources sources, SourceRow grade, string model, bool needsHead)
    {
        grade.NeedAbove0("damage", "range", "projectile_speed");
        grade.Need("attack_delay", grade.Float("attack_delay") >= 1, "1 or more. Write tenths of a second: 9 for 0.9 s.");
        // A model that cannot be found is skipped here; GradeHasModel reports a missing file.
        if (needsHead && ModelSource.Find(sources, model) is { } look && !Array.Exists(look.Piles, pile => pile.Node == "head"))
            new DescriptionCheck(sources, ModelSource.FileOf(model)).Error("No pile is the head, which a turret turns to its target. Write \"node\": \"head\" into the uppermost.", "piles");
    }

    private static void GradeHasModel(Sources sources, SourceRow grade, string model)
    {
        if (!sources.Exists(ModelSource.FileOf(model)))
            grade.Error($"Each grade has a look, but there is no {ModelSource.FileOf(model)}. Make it as a copy of the grade before.");
    }
}
