using System.Numerics;
using AnimationsModule;
using ObjectsInteractionsModule;
using ObrelEngine;
using ObrelEngine.Utils;
using QuarnBuildingModule;
using QuarnGameContent;

namespace QuarnGameBase;

/// <summary>
/// An enemy. Its behaviour tree moves it until the pit grabs it; from then on it is a falling rigid body.
/// With its files in memory it is assembled and set up inside the base constructor, so all that this needs is in field initialisers.
/// </summary>
public sealed class EnemyMobModel(MobGenerationArgs args) : BaseInteractorModel(args)
{
    private const float CapsuleHeight = 2;
    private const float CapsuleCenterHeight = 1.05f;
    private const float HitPointHeight = 1;
    private const float ProjectilePointHeight = 1.25f;

    /// <summary>The level that the pit needs to swallow this enemy.</summary>
    public int Level;
    public int Damage;

    /// <summary>Seconds between two attacks.</summary>
    public float AttackDelay;
    public float AttackDistance;

    /// <summary>The points that the pit gets for swallowing it.</summary>
    public int RewardValue;
    public float ProjectileSpeed = 15;

    /// <summary>Set when the view is assembled, which is before the manager hands the enemy to anyone.</summary>
    public EnemyMobHierarchy Hierarchy = null!;

    /// <summary>True while the pit has grabbed it: physics moves it, and its AI is off.</summary>
    public bool IsGrabed;

    /// <summary>What its AI attacks.</summary>
    public IEnemyTarget? Target;

    /// <summary>The target that it has just damaged in melee. The hit effect is shown a moment later, when the animation brings the weapon down.</summary>
    internal IEnemyTarget? Struck;

    private readonly QuarnMoneyManager moneyManager_ = args.Context.GetSharedObject<QuarnMoneyManager>();
    private readonly QuarnMobsEntry entry_ = args.Entry ?? throw new ArgumentException("An enemy needs its mob row.", nameof(args));
    private HpBarComponent? hpBarComponent_;
    private int health_;
    private bool isRemoved_;

    /// <summary>Raised when the pit takes hold of it, before physics moves it.</summary>
    public event Action? Grabbed;

    public int Health => health_;

    public int MaxHealth { get; private set; }

    public bool IsAlive => health_ > 0;

    /// <summary>The navigation agent; null where there is no navigation mesh.</summary>
    public NavMeshAgent? Agent => MobViewController!.View?.NavMeshAgent;

    /// <summary>Adds an obstacle that carves the navigation mesh whenever the object stands still.</summary>
    public static void SetObstacle(SceneObject sceneObject) => sceneObject.AddComponent<NavMeshObstacle>(obstacle =>
        (obstacle.Radius, obstacle.Carves, obstacle.OnlyStationary, obstacle.StationarySeconds) = (0.25f, true, true, 0.1f));

    /// <summary>Applies the stats and size of the enemy's level, which makes it alive, and turns it to face the base.</summary>
    public void SetupOnScene(QuarnEnemyParametersEntry parameters)
    {
        health_ = MaxHealth = parameters.Health;
        Level = parameters.EnemyLevel;
        Damage = parameters.Damage;
        AttackDelay = parameters.AttackDelay;
        AttackDistance = parameters.AttackDistance;
        RewardValue = parameters.RewardValue;
        Hierarchy.Transform.LocalScale = new Vector3(parameters.Size);
        if (Context.GetSharedObject<QuarnPrototypeToSharedBridge>().PlayerBase.OrNone() is { } playerBase)
            Face(playerBase.Transform.Position);
    }

    /// <summary>Turns it about the vertical axis only.</summary>
    public void Face(Vector3 point) => Hierarchy.Transform.LookAt(point with { Y = Hierarchy.Transform.Position.Y });

    /// <summary>Hands the enemy to physics when the pit grabs it: it hops towards the point, and falls.</summary>
    public void SetPhysics(Transform point)
    {
        if (IsGrabed)
            return;
        IsGrabed = true;
        Grabbed.SafeInvoke();
        SetPhysicsState(true);
        Hierarchy.Rigidbody.AddImpulse(Vector3Utils.Direction(Hierarchy.Transform.Position with { Y = 0 }, point.Position with { Y = 0 }));
        Hierarchy.Rigidbody.AddImpulse(Vector3.UnitY);
    }

    /// <param name="physics">True for a solid body that falls, false for a trigger that the AI moves.</param>
    public void SetPhysicsState(bool physics)
    {
        Agent.OrNone()?.Enabled = !physics;
        Hierarchy.ai?.SetEnabled(!physics);
        Hierarchy.Collider.IsTrigger = !physics;
        Hierarchy.Rigidbody.UseGravity = physics;
        if (!physics)
            Hierarchy.Rigidbody.Velocity = Hierarchy.Rigidbody.AngularVelocity = Vector3.Zero;
    }

    /// <summary>Returns an enemy that has escaped the pit to its AI: it stands up on the navigation mesh and carries on.</summary>
    public void RestartAI()
    {
        if (!IsGrabed)
            return;
        IsGrabed = false;
        SetPhysicsState(false);
        var node = Hierarchy.Transform;
        node.EulerAngles = new Vector3(0, node.EulerAngles.Y, 0);
        Agent.OrNone()?.Warp(node.Position);
    }

    public void SetDamage(int damage)
    {
        if (!IsAlive)
            return;
        health_ = Math.Max(0, health_ - damage);
        hpBarComponent_ ??= new HpBarComponent(Context, this);
        hpBarComponent_.Show();
        hpBarComponent_.ShowDamage(damage, crit: false);
        if (!IsAlive)
            Remove();
    }

    /// <summary>Kills the enemy, after a shot or in the pit, and adds its reward. It stays registered, hidden, until the level is left.</summary>
    public void Remove()
    {
        if (isRemoved_)
            return;
        isRemoved_ = true;
        health_ = 0;
        moneyManager_.AddMoneyToReward(entry_.RewardAmount);
        Hierarchy.SceneObject.SetActive(false);
        Context.events.Invoke<EnemyDieGlobalEvent>();
    }

    protected override void OnMobViewLoaded()
    {
        // Without a rig there is nothing to assemble; the manager reports that.
        if (MobViewController is not { SceneObject: { } instance, View: { } view })
            return;
        instance.Name = $"enemy {MobId}";
        Hierarchy = instance.AddComponent<EnemyMobHierarchy>();
        Hierarchy.view = MobViewController;
        Hierarchy.MobModel = this;
        view.AnimatorModel.AnimatorCullingMode = AnimatorCulling.Always;

        AddPhysics(instance);
        Hierarchy.HitPoint = AddPoint("HitPoint", HitPointHeight);
        Hierarchy.SpawnProjectilePoint = AddPoint("SpawnProjectilePoint", ProjectilePointHeight);
        Face(Vector3.Zero);
        MobViewController.InitNavmesh();
        Hierarchy.ai = new QuarnAIController(this);
    }

    protected override void OnAnimationEventHandler(string eventName)
    {
        if (eventName != AnimatorStateTag.CONTACT_EVENT || Struck is not { } struck)
            return;
        Struck = null;
        BattleEffects.PlayBlow(Context, struck, Hierarchy.Transform.Position);
    }

    /// <summary>A released enemy is no target any more, and pays nothing.</summary>
    protected override void OnDispose()
    {
        (health_, isRemoved_) = (0, true);

        // Its instance is only destroyed at the end of the frame.
        Transform.OrNone()?.SceneObject.SetActive(false);
        base.OnDispose();
    }

    private void AddPhysics(SceneObject instance)
    {
        instance.Layer = Layers.Number("LocationObject");
        Hierarchy.Rigidbody = instance.AddComponent<RigidBody>(body => body.UseGravity = false);
        Hierarchy.Collider = instance.GetComponent<Collider>() ?? instance.AddComponent<CapsuleCollider>(capsule =>
            (capsule.Center, capsule.Height, capsule.IsTrigger) = (Vector3.UnitY * CapsuleCenterHeight, CapsuleHeight, true));
        Hierarchy.Collider.IsTrigger = true;
    }

    private Transform AddPoint(string name, float height)
    {
        var point = new SceneObject(name, Hierarchy.Transform).Transform;
        point.LocalPosition = Vector3.UnitY * height;
        return point;
    }
}
