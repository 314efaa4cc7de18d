namespace QuarnBuildingModule;

/// <summary>A building that turns its head to an enemy and fires.</summary>
[Placeholder("turrets")]
public sealed class TurelController(Context context, BuildingComponent hierarchy) : AttackBuildingController(context, hierarchy)
{
    protected override bool CheckAttackReadyConditions() => false;

    protected override void Attack()
    {
    }
}
