/*
 * Checks that a ticket currency is configured and that the player has at least one, then spends
 * one. Validate also loads the settings that Execute uses, so it must succeed first on the same
 * controller.
 */
using AdsContent;
using MoneySharedLogic;
using SharedModel;

namespace BonusRouletteModule;

/// <summary>Pays with a ticket instead of watching an ad.</summary>
public sealed class SpendTicketCommand : SharedCommand<SpendTicketCommandController>;

public sealed class SpendTicketCommandController : SharedCommandController<SpendTicketCommand>
{
    private CommonAdsSettingsEntry? adsSettings_;

    public override bool Validate(out ExceptionArgs exception)
    {
        // The order matters: AdsTickets is read only once the settings were found, and the balance
        // only once the currency is known.
        if (!Context.content!.GetSettings(out adsSettings_) || adsSettings_.AdsTickets.IsNull)
            exception = new ExceptionArgs(ExcMap.CONTENT_MISSING_DATA, "Ads tickets not set in settings. Check cms", this);
        else if (!MoneyUtils.IsEnoughMoney(Manager, adsSettings_.AdsTickets.Id, 1, out _))
            exception = new ExceptionArgs(ExcMap.RUNTIME_ERROR, "Not enough tickets", this);
        else
            return base.Validate(out exception);
        return false;
    }

    public override void Execute() => MoneySharedHelper.SpendMoney(Manager, adsSettings_!.AdsTickets, 1, 0, 0, "TICKET");
}
