namespace QuarnBuildingModule;

/// <summary>The visible head of a turret. It turns with an invisible node that aims at the enemy's feet, but stays level.</summary>
public sealed class TurretHead : Component
{
    [Stored] internal Transform aim = null!;

    protected override void LateUpdate() => Transform.Forward = aim.Forward with { Y = 0 };
}
