namespace Bonuses;

/// <summary>
/// Collects items before they are written to the player's state. Any failure happens while collecting, so that a price is taken only for goods
/// that will arrive.
/// </summary>
public sealed class BonusCredits
{
    private readonly List<(BonusElementController Controller, BonusRollArgs Args, ItemModel Item)> credits_ = [];

    /// <summary>Adds an item. A merged item is added as the items that it was merged from.</summary>
    /// <exception cref="NotImplementedException">The item's type has no controller.</exception>
    public void Add(BonusRollArgs args, ItemModel item)
    {
        var utils = args.context.GetSharedObject<BonusElementsUtils>();
        foreach (var part in item.GetRolledItems())
        {
            var controller = utils.Get(part);
            if (controller is DefaultBonusElementController)
                DefaultBonusElementController.Refuse(args, part);
            else
                credits_.Add((controller, args, part));
        }
    }

    /// <summary>Gives the collected items to the player. Inside a command only.</summary>
    public void Write()
    {
        foreach (var (controller, args, item) in credits_)
            controller.AddToModel(args, item);
    }
}
