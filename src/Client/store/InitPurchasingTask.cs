/*
 * Sets up purchasing in one pass: the mediator is registered and begins loading, then each
 * listener found by the assembly scan is handed to the context for disposal and initialised with
 * that mediator.
 */
using ObrelEngine.Infrastructure;
using ObrelEngine.Utils;

namespace Purchasing;

/// <summary>Registers the store mediator, starts its loading, and passes it to all purchase listeners.</summary>
public sealed class InitPurchasingTask : AsynchronousTask
{
    public InitPurchasingTask(Context context) => this.context = context;

    public override void Start()
    {
        var mediator = context.shared.AddAlias<EnginePurchasingStoreMediator, IStoreMediator>();
        mediator.InitializeStore();

        var listeners = AssemblyScannerUtils.CreateInstances<IPurchaseProcessListener>(context.assemblyScanner);
        foreach (var listener in listeners)
            context.AddDisposable(listener).Init(mediator, context);
        Log.Info("Purchasing init task complete. Process listeners inited count: {0}", listeners.Count);
        // Means that the listeners are connected, not that the products are loaded.
        Complete();
    }
}
