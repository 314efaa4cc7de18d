using Bonuses;
using ObrelEngine.Utils;
using SharedModel;

namespace BonusRouletteModule;

/// <summary>Frees the player from ads, for good.</summary>
[Id(AdsSharedLogicBonusElementType.NoAds)]
public sealed class NoAdsBonusElementModelController : BonusElementController
{
    public override void AddToModel(BonusRollArgs args, ItemModel item) => args.modelManager.GetNode<AdsSharedModel>().NoAdsFlag = true;

    public override Type? GetEntryType() => null;
}
