using System.Numerics;
using ObrelEngine;
using QuarnBuildingModule;

/// <summary>The base that the player defends. Setting it up starts the game's time, and its destruction stops it.</summary>
public sealed class PlayerBase : Component, IEnemyTarget
{
    [Stored] internal Transform _releasePoint = null!;
    [Stored] internal Transform _hitPoint = null!;
    [Stored] internal LocationProgressIndicator _progressIndicator = null!;

    public event Action? OnBaseDestroyed;

    /// <summary>Raised when the durability changes, with the current and the maximum value.</summary>
    public event Action<int, int>? OnHPChanged;

    public int MaxDurability { get; private set; }

    public int CurrentDurability { get; private set; }

    /// <summary>True while it has durability. False once its object has been destroyed.</summary>
    public bool IsAlive => CurrentDurability > 0 && this.Exists();

    /// <summary>True when less than a third of its durability is left.</summary>
    public bool IsInDanger => CurrentDurability * 3 < MaxDurability;

    /// <summary>True once the level has ended: the base takes no more damage.</summary>
    public bool IsInvulnerable { get; set; }

    public float Scale => Transform.LocalScale.X;

    public Transform ReleasePoint => _releasePoint;

    public void Initialize(float scale, int durability)
    {
        MaxDurability = CurrentDurability = durability;
        OnHPChanged.SafeInvoke(durability, durability);
        Transform.LocalScale = new Vector3(scale, Transform.LocalScale.Y, scale);
        Time.Scale = 1;
    }

    public Transform GetTransform(Vector3 enemyPos) => Transform;

    public Transform GetHitPoint(Vector3 enemyPos) => _hitPoint;

    public void SetDamage(int damage)
    {
        if (!IsAlive || IsInvulnerable)
            return;
        CurrentDurability = Math.Max(0, CurrentDurability - damage);
        _progressIndicator.SetFill((float)CurrentDurability / MaxDurability);
        OnHPChanged.SafeInvoke(CurrentDurability, MaxDurability);
        if (IsAlive)
            return;
        Time.Scale = 0;
        OnBaseDestroyed.SafeInvoke();
    }
}
