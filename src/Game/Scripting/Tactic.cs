namespace Quarn.Game.Scripting;

/// <summary>The ways in which a <see cref="BattlePlayer"/> can play a level. The levels are balanced against all of them.</summary>
internal enum Tactic
{
    /// <summary>Touches nothing.</summary>
    Idle,

    /// <summary>Parks the pit under the base.</summary>
    Parked,

    /// <summary>Gathers and pays for buildings, and never goes after an enemy.</summary>
    Builder,

    /// <summary>Hunts enemies, gathers only to grow, and keeps away from plots.</summary>
    Hunter,

    /// <summary>Builds, and hunts the enemies that the turrets do not stop.</summary>
    Allrounder,
}
