using MobsContent;

namespace MobGraphics;

/// <summary>What a mob's view and its controller share.</summary>
public sealed class MobViewModel
{
    public readonly ObservableList<MobAsset> assets = [];

    /// <summary>One of the assets is a carried mob.</summary>
    public bool hasMobChildren;

    /// <summary>The animator looks for its nodes again at the end of this combining.</summary>
    public bool shouldRebind_;
    public NavMeshAgentEntry? navMeshAgentEntry;
}
