using MobsContent;

namespace MobGraphics;

/// <summary>What a mob's view and its controller share.</summary>
public sealed class MobViewModel
{
    public readonly ObservableList<MobAsset> assets = [];

    /// <summary>True when one of the assets is a carried mob.</summary>
    public bool hasMobChildren;

    /// <summary>When true, the animator is rebound to its nodes at the end of this combine.</summary>
    public bool shouldRebind_;
    public NavMeshAgentEntry? navMeshAgentEntry;
}
