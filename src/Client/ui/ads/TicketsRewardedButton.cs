/*
 * Chooses on each click between two ways to the same reward callback. With a ticket it sends a
 * SpendTicketCommand and rewards once the command is done; without one it raises an event whose
 * handlers may stop the click, then follows the base class's ad path. The icons use the same
 * ForTickets test, repeated when the ticket balance changes.
 */
using AdsContent;
using BonusRouletteModule;
using MoneySharedLogic;
using ObrelEngine;
using SharedModel;
using SpriteAtlasModule;
using UIModule;

namespace AdsGameLogic;

/// <summary>A rewarded button that takes a ticket in place of showing the ad, as long as the player has one.</summary>
public sealed class TicketsRewardedButton : RewardedButton<TicketsRewardedButtonHierarchy>
{
    private readonly CommonAdsSettingsEntry? adsSettings_;
    private readonly IDisposable? ticketsSubscription_;

    public TicketsRewardedButton(
        TicketsRewardedButtonHierarchy hierarchy, Context context, Action? rewardedCallback, string? rewardType,
        string elementId = UiUiElement.CommonButton)
        : base(hierarchy, context, rewardedCallback, rewardType, elementId)
    {
        if (!context.content!.GetSettings(out adsSettings_) || adsSettings_.AdsTickets.Entry is not { } ticket)
            return;
        if (hierarchy.ticketsIcon.Exists())
            context.GetSharedObject<IconsManager>().AssignIcon(ticket.Icon, hierarchy.ticketsIcon);
        if (MoneyUtils.TryGetMoney(context, ticket.Id, out var tickets))
            ticketsSubscription_ = Subscribe(tickets.ValueChangedEvent, OnTicketsChanged);

        // The base constructor's call came before the settings were known.
        UpdateState();
    }

    /// <summary>
    /// The base constructor reaches this through UpdateState while adsSettings_ is still null, so
    /// the null check is needed even when settings exist.
    /// </summary>
    public bool ForTickets() =>
        adsSettings_ is not null && MoneyUtils.TryGetMoney(context_, adsSettings_.AdsTickets.Id, out var tickets) && tickets.Value > 0;

    protected override void HandleShowAddCLicked()
    {
        if (ForTickets())
        {
            SpendTicket();
            return;
        }

        // The flag is static, so a true left by an earlier click would block this one.
        AdsButtonWithNoTicketsGlobalEvent.breakLogic = false;
        context_.InvokeEventInParents<AdsButtonWithNoTicketsGlobalEvent>();
        if (!AdsButtonWithNoTicketsGlobalEvent.breakLogic)
            base.HandleShowAddCLicked();
    }

    protected override void UpdateState()
    {
        var forTickets = ForTickets();
        hierarchy.adsIcon.OrNone()?.SetActive(!forTickets);
        hierarchy.ticketsIcon.OrNone()?.SceneObject.SetActive(forTickets);
    }

    private void SpendTicket()
    {
        ticketsSubscription_?.Dispose();
        var statistics = BeginClick();
        context_.GetSharedObject<ISharedCommandsManager>().Add(new SpendTicketCommand(), outcome =>
        {
            // Any other outcome ends here: no statistics, no reward, and the wheel keeps swinging.
            if (outcome != CommandOutcome.Done)
                return;
            ActionExtensions.SafeInvoke(statistics.SendTickets);
            UpdateHeaderResourceGlobalEvent.id = adsSettings_!.AdsTickets.Id;
            context_.events.Invoke<UpdateHeaderResourceGlobalEvent>();
            // Stopped before the callback, so that a multiplier read there is the one under the
            // resting pointer.
            boosterController_?.Stop();
            rewardedCallback_.SafeInvoke();
        });
    }

    private void OnTicketsChanged(MoneyValueChangedArgs args)
    {
        // The icons depend only on whether the balance is zero: 1 to 0 or 0 to 1 refreshes them, 3
        // to 2 does not.
        if (args.newValue != args.oldValue && (args.newValue == 0 || args.oldValue == 0))
            UpdateState();
    }
}
