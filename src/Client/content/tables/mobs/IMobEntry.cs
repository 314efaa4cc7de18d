using Aibehavior;
using Inventory;

namespace MobsContent;

/// <summary>What the view of a mob needs to know of its row.</summary>
public interface IMobEntry : IContentItem
{
    int Id { get; }

    ContentLink<MobBehaviorEntry> Behavior { get; }

    ContentLink<MobTypesEntry> MobType { get; }

    ContentLink<NavMeshAgentEntry> NavMeshAgent { get; }

    ContentLinksGeneric<ItemEntry> Items { get; }
}
