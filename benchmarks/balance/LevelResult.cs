using Quarn.Game.Scripting;

namespace Quarn.Benchmarks.Balance;

/// <summary>One level, played once. Times count from the first enemy.</summary>
internal sealed record LevelResult(int Level, Tactic Player, int Seed)
{
    public string Name { get; set; } = "";

    public bool IsWon { get; set; }

    public bool IsLost { get; set; }

    public float Seconds { get; set; }

    public bool OutlastsFirstAttack { get; set; }

    public int BaseLeft { get; set; }

    public int KillsByPit { get; set; }

    public int KillsByTurrets { get; set; }

    public int Coins { get; set; }

    /// <summary>Turrets that stood in an attack, and those of them that saw its end.</summary>
    public int TurretsTried { get; set; }

    public int TurretsLasted { get; set; }

    /// <summary>Enemies that were too strong for the pit when they came.</summary>
    public int TooStrong { get; set; }

    public int IdleEnemies { get; set; }

    /// <summary>The state at the end of each quest.</summary>
    public string Course { get; set; } = "";
}
