/*
 * Carries a finished item to its controller, which collects it in a new BonusCredits and then
 * calls Write, using roll options that name no bonus.
 */
using SharedModel;

namespace Bonuses;

/// <summary>Gives the player an item that was rolled before.</summary>
public sealed class AddBonusItemCommand(ItemModel item) : SharedCommand<AddBonusItemCommandController>
{
    public ItemModel item = item;
}

public sealed class AddBonusItemCommandController : SharedCommandController<AddBonusItemCommand>
{
    public override void Execute()
    {
        var credits = new BonusCredits();
        credits.Add(BonusSharedHelper.ArgsToGive(this), command.item);
        credits.Write();
    }
}
