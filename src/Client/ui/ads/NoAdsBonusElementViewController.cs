using Bonuses;
using ObrelEngine.Utils;

namespace BonusRouletteModule;

/// <summary>The view controller of the "no ads" reward, which has nothing to show.</summary>
[Id(AdsSharedLogicBonusElementType.NoAds)]
public sealed class NoAdsBonusElementViewController : BonusElementViewController<NoAdsBonusElementModelController, ContentItem, ItemViewData>
{
    public override ItemViewData? GetData(ItemModel item) => null;
}
