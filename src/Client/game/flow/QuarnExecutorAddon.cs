using ObjectsInteractionsModule;
using QuarnBuildingModule;

namespace QuarnGameBase;

/// <summary>Starts the services of the levels. All of them exist before the first scene loads, or they would miss its event.</summary>
public sealed class QuarnExecutorAddon : ExecutorAddon
{
    public override void OnDeployLoaded(Context context)
    {
        // Those that were asked for already are there.
        var shared = context.shared;
        shared.Get<QuarnMoneyManager>();
        shared.AddAlias<QuarnInteractiveObjectsManager, BaseObjectsInteractionsManager>();
        shared.Get<QuarnMobsManager>();
        shared.Get<QuarnCameraController>();
        shared.Get<BuildingsManager>();
        shared.Get<QuarnPrototypeToSharedBridge>();
        shared.Get<QuarnTransparencyController>();
    }
}
