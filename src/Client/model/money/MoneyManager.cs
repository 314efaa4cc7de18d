/*
 * Hooks one handler to the value event of each balance record in the map, and that handler passes
 * the arguments on unchanged.
 */
using SharedModel;

namespace MoneySharedLogic;

/// <summary>Raises one event for changes of any balance, including currencies that are added later.</summary>
public class MoneyManager : SharedObjectWithDisposeFlagCheck
{
    private SharedModelManager sharedModelManager_ = null!;
    private SharedModelMapNode<MoneySharedModel> moneyMap_ = null!;

    public event Action<MoneyValueChangedArgs>? OnMoneyModelChanged;

    protected override void Initialize()
    {
        sharedModelManager_ = GetSharedObject<SharedModelManager>();
        moneyMap_ = sharedModelManager_.GetMap<MoneySharedModel>();
        AddDisposable(moneyMap_.ManageNowAndNew((money, removed) =>
        {
            // The callback also runs for removed records, which must not be subscribed to.
            if (!removed)
                Subscribe(money.ValueChangedEvent, HandleValueChanged);
        }));
        // Comes last, so that an override finds the map assigned and the existing balances already
        // hooked up.
        OnParentInitialized();
    }

    protected override void DisposeIfInitialized() => OnParentDisposed();

    protected virtual void OnParentInitialized()
    {
    }

    protected virtual void OnParentDisposed()
    {
    }

    /// <summary>
    /// Without listeners the change is dropped silently.
    /// </summary>
    private void HandleValueChanged(MoneyValueChangedArgs args) => OnMoneyModelChanged?.Invoke(args);
}
