using ObjectsInteractionsModule;

namespace QuarnGameBase;

/// <summary>The pit, as plots and items know it.</summary>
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
