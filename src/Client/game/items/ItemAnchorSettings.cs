using System.Numerics;

namespace ObjectsInteractionsModule;

public enum MoneyAnimationType
{
    Spawn = 0,

    /// <summary>Flies to a place and shrinks there.</summary>
    Release = 1,

    /// <summary>Shrinks on its way to the player.</summary>
    Collect = 2,
}

/// <summary>Where an item is put, or how it moves. Each kind of item reads what it needs.</summary>
public struct ItemAnchorSettings
{
    public Transform? Anchor;
    public Transform? StartAnchor;
    public Vector3 StartPosition;
    public Vector3 Position;
    public Quaternion StartRotation;
    public Quaternion Rotation;

    /// <summary>In seconds.</summary>
    public float Time;
    public Action? Callback;
    public Vector3 Offset;
    public bool AddMoney;
    public bool IsReleasing;

    /// <summary>When true, the item can be gathered where it is put.</summary>
    public bool SetActive;
    public MoneyAnimationType MoneyAnimationType;
    public Curve? Curve;
}
