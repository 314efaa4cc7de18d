using ObrelEngine.Infrastructure;
using ObrelEngine.Utils;
using SharedModel;

namespace SharedModelBase;

/// <summary>Registers the services of the player's state. Runs before every add-on that uses them.</summary>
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
