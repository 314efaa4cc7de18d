/*
 * Marks an offer's record inactive but keeps it. Validate leaves the record in offer_ for Execute,
 * so it has to run first.
 */
using SharedModel;

namespace ShopSharedLogic;

public sealed class DeactivateOfferCommand(int offerId) : SharedCommand<DeactivateOfferCommandController>
{
    public int offerId = offerId;
}

public sealed class DeactivateOfferCommandController : SharedCommandController<DeactivateOfferCommand>
{
    private OfferSharedModel? offer_;

    public override bool Validate(out ExceptionArgs exception)
    {
        // Only the record's existence is checked, not its status, so an offer that is already
        // inactive passes here too.
        if (Manager.TryGetNode(RecordKey.Of(command.offerId), out offer_))
            return base.Validate(out exception);
        exception = new ExceptionArgs(ExcMap.RUNTIME_ERROR, $"Offer {command.offerId} is not active", this);
        return false;
    }

    public override void Execute() => offer_!.Status = OfferStatus.Inactive;
}
