using Aibehavior;
using Inventory;

namespace MobGraphics;

public sealed class MobLoadArgs
{
    /// <summary>Runs when the view has been put together: inside the call that loads, if all files are in memory.</summary>
    public Action? callback;

    /// <summary>In the place of the mob's own.</summary>
    public MobBehaviorEntry? behaviorEntry;

    /// <summary>Beside those of the mob's row.</summary>
    public IEnumerable<ILeveledItem>? items;

    /// <summary>These items push out what is in their slots.</summary>
    public bool replaceItems;
    public bool addShadow;
}
