/*
 * Adds one for each ResourceCollectedGlobalEvent while active, whatever the item's worth. Items
 * swallowed before activation don't count.
 */
using ObjectsInteractionsModule;
using QuarnGameContent;

public sealed class CollectResourcesQuest : Quest
{
    public CollectResourcesQuest(Context context, QuarnQuestSettingsEntry row)
        : base(context, row) => CountEvents<ResourceCollectedGlobalEvent>();

    public override string GetProgressDescription() => Describe("quest_collect_resources_description");
}
