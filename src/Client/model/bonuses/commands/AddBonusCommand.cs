using SharedModel;

namespace Bonuses;

/// <summary>Rolls a bonus into the player's state, each time with the same seed.</summary>
public sealed class AddBonusCommand : SharedCommand<AddBonusController>
{
    /// <summary>How often; once at least.</summary>
    public int Amount;
    public int BonusId;
    public int Seed;

    /// <summary>An element type, of which single items are given instead; 0 to roll.</summary>
    public int Type;
}

public sealed class AddBonusController : SharedCommandController<AddBonusCommand>
{
    public override void Execute()
    {
        var args = BonusSharedHelper.ArgsToGive(this, command.BonusId);
        args.amount = command.Amount;
        args.randomSeed = command.Seed;
        args.rewardOriginType = command.Type;
        BonusSharedHelper.AddBonus(args);
    }
}
