using QuarnGameBase;

/// <summary>Base of the trigger volumes around the pit.</summary>
public abstract class PitTrigger : Component
{
    /// <summary>The pit; set before the level's time starts.</summary>
    protected PlayerQuarn playerQuarn_ = null!;

    public void Setup(PlayerQuarn playerQuarn) => playerQuarn_ = playerQuarn;

    protected static EnemyMobHierarchy? EnemyOf(Collider collider) => collider.SceneObject.GetComponent<EnemyMobHierarchy>();

    protected bool CanEat(EnemyMobHierarchy enemy) => playerQuarn_.Level >= enemy.MobModel.Level;
}
