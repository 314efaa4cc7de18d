/*
 * Checks that LevelSceneRules notices a level scene that was built wrongly. Each case reads the
 * finished two_gates scene into a fresh ObjectTree, spoils one thing in it and runs the rules
 * against the plan of the same level. The problems gather in the Sources of that case's
 * Inspection, where the expected message is looked for.
 */
using System.Numerics;
using ObjectsInteractionsModule;
using Quarn.ContentBuilder.Levels;
using Quarn.ContentBuilder.Pipeline;
using Quarn.ContentBuilder.ReadBack;
using QuarnBuildingModule;

namespace Quarn.Game.Tests.Builder;

/// <summary>Each case spoils a level as a mistake in the builder would.</summary>
public sealed class LevelSceneTests
{
    /// <summary>
    /// Making the package covers all content, so the cases share one result. They spoil only the
    /// tree they read, not the package.
    /// </summary>
    private static readonly Lazy<Package> Shipped = new(() => Package.Make(new ContentCopy().Files));

    /// <summary>
    /// The key is both the name of the case and a part of the expected message. For example,
    /// renaming "two_gates left" to "left" leaves no active building with the wanted name.
    /// </summary>
    private static readonly Dictionary<string, Action<ObjectTree>> Faults = new()
    {
        ["PlayerBase._hitPoint of Base is not set"] = scene => First<PlayerBase>(scene)._hitPoint = null!,
        ["GradesObjects[0].ObjectsToActivate[0]"] = scene => First<BuildingComponent>(scene).GradesObjects[0].ObjectsToActivate[0] = null!,
        ["is for the zones and pictures of plots"] = scene => First<ResourceItem>(scene).SceneObject.Layer = 12,
        ["finds the pit by the name"] = scene => First<PlayerQuarn>(scene).SceneObject.Name = "Pit",
        ["EnemyReleaser needs a trigger"] = scene => First<EnemyReleaser>(scene).SceneObject.GetComponent<CylinderCollider>()!.Radius = 1,
        ["The collector needs"] = scene => First<ObjectCollector>(scene).SceneObject.GetComponent<BoxCollider>()!.Size = Vector3.One,
        ["has no size"] = scene => First<CylinderCollider>(scene).Height = 0,
        ["The floor has to reach"] = scene => First<LocationColliderGenerator>(scene)._floor2DCollider.SetPath(0, [new(-9, -9), new(9, -9), new(0, 9)]),
        ["has to follow the pit"] = scene => First<CameraMover>(scene).target_ = null,
        ["one active Light"] = scene => First<Light>(scene).SceneObject.SetActive(false),
        ["one active building called \"two_gates left\""] = scene => scene.All<BuildingComponent>().First(built => built.SceneObject.Name == "two_gates left").SceneObject.Name = "left",
        ["has to be complex"] = scene => First<ComplexBuildingComponent>(scene).IsComplex = false,
        ["its zone beside that"] = scene => First<InteractiveZone>(scene).Transform.SetParent(First<ObjectInteractionComponent>(scene).Transform.GetChild(0), keepWorld: true),
        ["Base is not excluded"] = scene => First<QuarnSceneHierarchy>(scene).ExcludedObjects = [],
    };

    /// <summary>
    /// Only the keys go to xUnit, which can show and store strings but not delegates; the test
    /// looks the action up again.
    /// </summary>
    public static TheoryData<string> Messages => [.. Faults.Keys];

    [Theory]
    [MemberData(nameof(Messages))]
    public void AFaultInAFinishedSceneIsFound(string message)
    {
        var product = Shipped.Value.Products.Single(product => product.Output.Source == "levels/two_gates.json");
        // New Sources for each case, so problems of earlier cases cannot satisfy the last
        // assertion.
        var inspection = new Inspection(new ContentBuilder.Sources(new ContentCopy().Files), product);
        using var host = GameRun.Start(null);
        Assert.Single(inspection.Bundle.ScenePaths);
        var scene = new ObjectTree(Scenes.Read("two_gates"));

        Faults[message](scene);
        LevelSceneRules.Check(scene, LevelPlan.All(inspection.Sources).Single(plan => plan.File == product.Output.Source), inspection);

        // One fault may break several rules, so further messages are allowed.
        Assert.Contains(inspection.Sources.Problems.All, problem => problem.Text.Contains(message));
    }

    /// <summary>
    /// Throws when the scene has no such component, so a case cannot pass without having spoiled
    /// something.
    /// </summary>
    private static T First<T>(ObjectTree scene) => scene.All<T>().First();
}
