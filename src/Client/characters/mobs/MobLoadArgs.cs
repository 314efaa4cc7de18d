using Aibehavior;
using Inventory;

namespace MobGraphics;

public sealed class MobLoadArgs
{
    /// <summary>Called when the view has been assembled; synchronously, if all files are in memory.</summary>
    public Action? callback;

    /// <summary>Overrides the mob's own behaviour.</summary>
    public MobBehaviorEntry? behaviorEntry;

    /// <summary>Items in addition to those of the mob's row.</summary>
    public IEnumerable<ILeveledItem>? items;

    /// <summary>When true, these items replace what is in their slots.</summary>
    public bool replaceItems;
    public bool addShadow;
}
