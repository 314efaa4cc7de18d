using MoneySharedLogic;
using QuarnGameContent;
using SharedModel;

namespace ObjectsInteractionsModule;

/// <summary>Gathers what the pit's sensor finds. Scattered things are left lying while the cargo is full.</summary>
public sealed class QuarnResourceGatherController : IResourceGatherController
{
    private QuarnLevelsProvider levelsProvider_ = null!;
    private ISharedModelManager modelManager_ = null!;
    private QuarnSettingsEntry? settings_;

    public void Init(BaseInteractorModel master)
    {
        levelsProvider_ = master.Context.GetSharedObject<QuarnLevelsProvider>();
        modelManager_ = master.Context.GetSharedObject<ISharedModelManager>();
        master.Context.content!.GetSettings(out settings_);
    }

    public void TryGather(PortableItem? item)
    {
        if (item is ResourceItem { Controller: { } controller } resource && (resource.EntryId > 0 || CountStock() < settings_?.MaxResourcesCapacity))
            controller.TryGather();
    }

    /// <summary>Row by row, so a money counts as often as the level scatters it.</summary>
    private int CountStock()
    {
        var sum = 0;
        foreach (var row in levelsProvider_.CurrentLevel.ResourcesToSpawn)
            if (row.Resource.Entry?.Item.Entry is { } product)
                sum += MoneyUtils.GetValue(modelManager_, product.MoneyType.Id);
        return sum;
    }
}
