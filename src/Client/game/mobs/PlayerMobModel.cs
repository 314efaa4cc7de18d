using ObjectsInteractionsModule;

namespace QuarnGameBase;

/// <summary>The pit as a mob, through which it interacts with plots and items.</summary>
public sealed class PlayerMobModel(MobGenerationArgs args) : BaseInteractorModel(args)
{
    protected override void OnMobViewLoaded()
    {
        MobInteractionsController = AddComponent<MobInteractionsController>();
        AddComponent<QuarnResourceGatherController>();
        AddComponent<QuarnInteractionsProcessor>();
        MobInteractionsController.InitControllers();
    }
}
