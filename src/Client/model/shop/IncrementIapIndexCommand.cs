/*
 * Adds one to the player's stored IapIndex; the command carries no data, so each execution counts
 * again.
 */
using SharedModel;

namespace ShopSharedLogic;

/// <summary>Counts a purchase for real money.</summary>
public sealed class IncrementIapIndexCommand : SharedCommand<IncrementIapIndexCommandController>;

public sealed class IncrementIapIndexCommandController : SharedCommandController<IncrementIapIndexCommand>
{
    public override void Execute() => Manager.GetNode<UserSharedModel>().IapIndex++;
}
