using ObrelEngine.Infrastructure;
using ObrelEngine.Utils;
using SharedModel;

namespace SharedModelBase;

/// <summary>Starts the player's state. Before everything that works on it.</summary>
[Sort(10)]
public sealed class ShardLogicAddon : ExecutorAddon
{
    public override void Execute(Context context)
    {
        context.shared.AddAlias<SharedModelManager, ISharedModelManager>();
        context.shared.AddAlias<TimeManagerWithOffset, ITimeManager>();
        context.shared.AddAlias<SharedCommandsManager, ISharedCommandsManager>();
        foreach (var types in AssemblyScannerUtils.CreateInstances<ISharedLogicTypesMap>(context.assemblyScanner))
            types.Init();
    }
}
