using System.Numerics;
using MobGraphics;

namespace QuarnGameBase;

/// <summary>Runs the behaviour tree from an enemy's bundle on its instance. An enemy without a tree has no AI.</summary>
public sealed class QuarnAIController : IAIController
{
    private readonly BehaviourTree? tree_;

    /// <param name="mobModel">Its view has to be assembled.</param>
    public QuarnAIController(EnemyMobModel mobModel)
    {
        var view = mobModel.MobViewController!.View!;
        if (FindTree(view) is not { } asset)
            return;

        // The component makes tasks and variables of its own, so all enemies can share the asset.
        tree_ = view.Instance!.AddComponent<BehaviourTree>();
        tree_.ExternalTree = asset;
    }

    public void SetEnabled(bool enabled) => tree_.OrNone()?.Enabled = enabled;

    /// <summary>No effect: the tree chooses its targets itself.</summary>
    public void SetTarget(SceneObject? target)
    {
    }

    /// <summary>No effect: enemies do not react to damage.</summary>
    public void SetHurt()
    {
    }

    /// <summary>No effect: enemies take no cover.</summary>
    public void SetShouldExitCover()
    {
    }

    public void AssignInLineFlag(bool value) => tree_.OrNone()?.SetVariable("isInLine", new SharedBool { Value = value });

    public void AssignMobSpeed(float value) => tree_.OrNone()?.SetVariable("speed", new SharedFloat { Value = value });

    public void AssignSharedPosition(Vector3 slotPosition) => tree_.OrNone()?.SetVariable("sharedPosition", new SharedVector3 { Value = slotPosition });

    private static TreeAsset? FindTree(MobView view)
    {
        foreach (var asset in view.Assets)
        {
            if (asset is not { behavior: true, file: { HasContent: true } file })
                continue;
            if (file.bundle.OrNone() is TreeAsset tree)
                return tree;
            if (file.loadedAssetBundle.OrNone()?.LoadAll<TreeAsset>() is [var first, ..])
                return first;
        }

        return null;
    }
}
