using ObjectsInteractionsModule;

namespace QuarnGameBase;

/// <summary>An enemy, as far as the pit and the buildings have to know one.</summary>
[Placeholder("enemies")]
public sealed class EnemyMobModel(MobGenerationArgs args) : BaseInteractorModel(args)
{
    /// <summary>The pit needs this level to swallow it.</summary>
    public int Level;

    /// <summary>Points for the pit.</summary>
    public int RewardValue;

    /// <summary>It falls, and has no will of its own.</summary>
    public bool IsGrabed;

    public int Health { get; internal set; }

    /// <summary>The health it was set up with, which fills its bar.</summary>
    public int MaxHealth { get; internal set; }

    public EnemyMobHierarchy Hierarchy = null!;

    public void SetDamage(int damage) => Health = Math.Max(0, Health - damage);

    public bool IsAlive => Health > 0;

    public void SetPhysics(Transform point) => IsGrabed = true;

    public void RestartAI() => IsGrabed = false;

    public void Remove() => Health = 0;
}
