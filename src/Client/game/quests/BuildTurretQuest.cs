/*
 * Adds one for each BuildingUpgradedGlobalEvent while active, so a new building and an upgrade
 * count alike.
 */
using QuarnBuildingModule;
using QuarnGameContent;

public sealed class BuildTurretQuest : Quest
{
    public BuildTurretQuest(Context context, QuarnQuestSettingsEntry row)
        : base(context, row) => CountEvents<BuildingUpgradedGlobalEvent>();

    public override string GetProgressDescription() => Describe("quest_build_turret_description");
}
