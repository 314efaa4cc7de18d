namespace Bonuses;

/// <summary>
/// Items that are about to go into the player's state. What can fail does so while they are collected, so that a price is
/// taken only for goods that will arrive.
/// </summary>
public sealed class BonusCredits
{
    private readonly List<(BonusElementController Controller, BonusRollArgs Args, ItemModel Item)> credits = [];

    /// <summary>An item that stands for several counts as each of them.</summary>
    /// <exception cref="NotImplementedException">Nobody knows how to give an item of this type.</exception>
    public void Add(BonusRollArgs args, ItemModel item)
    {
        var utils = args.context.GetSharedObject<BonusElementsUtils>();
        foreach (var part in item.GetRolledItems())
        {
            var controller = utils.Get(part);
            if (controller is DefaultBonusElementController)
                DefaultBonusElementController.Refuse(args, part);
            else
                credits.Add((controller, args, part));
        }
    }

    /// <summary>Inside a command only.</summary>
    public void Write()
    {
        foreach (var (controller, args, item) in credits)
            controller.AddToModel(args, item);
    }
}
