using Bonuses;
using ObrelEngine.Utils;
using SharedModel;

namespace BonusRouletteModule;

/// <summary>Handles the "no ads" reward, which turns ads off for good.</summary>
[Id(AdsSharedLogicBonusElementType.NoAds)]
public sealed class NoAdsBonusElementModelController : BonusElementController
{
    public override void AddToModel(BonusRollArgs args, ItemModel item) => args.modelManager.GetNode<AdsSharedModel>().NoAdsFlag = true;

    public override Type? GetEntryType() => null;
}
