using MoneySharedLogic;
using QuarnGameContent;
using SharedModel;

namespace ObjectsInteractionsModule;

/// <summary>
/// Gathers the items that the pit's sensor finds, scattered ones only while the cargo has room. The game's own items are not on the sensor's
/// layer: they fall into the pit, even when the cargo is full.
/// </summary>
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

    /// <summary>Sums the cargo over the level's spawn rows, so a currency is counted once for each row that scatters it.</summary>
    private int CountStock()
    {
        var sum = 0;
        foreach (var row in levelsProvider_.CurrentLevel.ResourcesToSpawn)
            if (row.Resource.Entry?.Item.Entry is { } product)
                sum += MoneyUtils.GetValue(modelManager_, product.MoneyType.Id);
        return sum;
    }
}
