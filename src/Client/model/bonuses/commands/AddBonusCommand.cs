using SharedModel;

namespace Bonuses;

/// <summary>Rolls a bonus and gives its items to the player. Every repetition uses the same seed.</summary>
public sealed class AddBonusCommand : SharedCommand<AddBonusController>
{
    /// <summary>How many times the bonus is given; at least once.</summary>
    public int Amount;
    public int BonusId;
    public int Seed;

    /// <summary>An element type: single items of that type are given instead of a roll. 0 rolls the bonus.</summary>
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
