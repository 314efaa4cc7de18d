/*
 * Carries plain data for mob queues and zone interactions; only the queue slot has logic, as its
 * MobId doubles as its state.
 */
using System.Numerics;

namespace ObjectsInteractionsModule;

/// <summary>A place in a queue of mobs.</summary>
public sealed class LineSlotData
{
    /// <summary>
    /// Stored in MobId in place of a real id, so a spawning slot does not count as empty.
    /// </summary>
    private const int Spawning = -1;

    public int MobId;
    public int GroupId;
    public int SpawnTime;
    public Vector3 Position;
    public Quaternion Rotation;

    public bool IsEmpty => MobId == 0;

    public bool IsSpawning => MobId == Spawning;

    /// <summary>
    /// A MobId of 0 makes the slot empty; Position and Rotation stay.
    /// </summary>
    public void Reset() => MobId = GroupId = SpawnTime = 0;

    /// <summary>Copies the occupant from another slot, but not the position.</summary>
    public void Clone(LineSlotData other) => (MobId, GroupId, SpawnTime) = (other.MobId, other.GroupId, other.SpawnTime);
}

public sealed record InteractArgs(
    InteractiveZone Interactable, HashSet<(int EntryId, int Zone)> CachedColliders, HashSet<(int EntryId, int Zone)> CollidersToRemove);

public sealed record MobRequestArgs(int MobGroupId, int MobEntryId, int RoomTypeId, bool IsStartingMob);

public sealed class ObjectVariantsArray
{
    [Stored] public SceneObject[] Objects = [];
}
