/*
 * Gives a derived class the shared model, the statistics controller and two hooks, one run on each
 * money change and one on each engine update. Both properties are set before the subscriptions, so
 * a hook can rely on them.
 */
using MoneySharedLogic;
using ObrelEngine.Infrastructure;
using SharedModel;
using Statistics;

namespace UniversalGameStatistics;

/// <summary>Base of senders that follow the player's money. Its context needs the hub and frame events.</summary>
public class MoneyChangeStatisticsSenderBase : SharedObjectWithDisposeFlagCheck
{
    protected ISharedModelManager sharedModelManager { get; private set; } = null!;

    protected StatisticsController statisticsController { get; private set; } = null!;

    /// <summary>
    /// Sealed, so that a derived class cannot skip the subscriptions; its own setup belongs in
    /// OnInitialized.
    /// </summary>
    protected sealed override void Initialize()
    {
        sharedModelManager = GetSharedObject<ISharedModelManager>();
        statisticsController = GetSharedObject<StatisticsController>();
        AddDisposable(context.events.Subscribe<MoneyChangedGlobalEvent>(HandleMoneyChanged));
        AddDisposable(context.events.Subscribe<EngineUpdateEvent>(HandleUpdate));
        OnInitialized();
    }

    protected virtual void OnInitialized()
    {
    }

    protected virtual void HandleMoneyChanged()
    {
    }

    protected virtual void HandleUpdate()
    {
    }
}
