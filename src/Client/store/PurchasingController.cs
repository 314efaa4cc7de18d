using ObrelEngine.Infrastructure;

namespace Purchasing;

/// <summary>Starts the store. The mediator is registered a frame later, when the online services are up.</summary>
public sealed class PurchasingController : ContextInstance
{
    protected override void OnInit()
    {
        StoreReports.HoldUntilDeployLoaded(context);
        InitPurchaseQueue();
    }

    private void InitPurchaseQueue()
    {
        var queue = new TaskQueue { context = context, DebugName = "Purchasing" };
        queue.Settings.startOnAdd = false;
        queue.Settings.startNextOnComplete = queue.Settings.logTasks = true;
        if (PurchasingDeveloperSettings.enablePurchasingInEditor || !CompileConstants.EDITOR)
            queue.Add(new InitEngineServicesTask());
        queue.Add(new InitPurchasingTask(context));
        queue.Add(queue.Dispose);
        queue.Update();
    }
}
