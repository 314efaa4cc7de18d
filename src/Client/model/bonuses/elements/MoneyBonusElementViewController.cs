/*
 * Fills the display data of a currency item from its MoneyEntry, which the model controller looks
 * up.
 */
using Bonuses;
using BonusRouletteModule;
using MoneyContent;
using ObrelEngine.Utils;

namespace MoneySharedLogic;

[Id(BonusElementType.Money)]
public sealed class MoneyBonusElementViewController : BonusElementViewController<MoneyBonusElementModelController, MoneyEntry, ItemViewData>
{
    protected override void OnGetViewData(ItemModel item, ItemViewData data)
    {
        // Replaces the base's count of 1 before the entry is checked, so the amount is shown even
        // when no entry is found.
        data.count = item.count;
        if (ModelController?.GetMainEntry(item) is not { } money)
            return;
        data.id = money.Id;
        data.icon = money.Icon;
        data.graphics = money.ModelId.Entry;
    }
}
