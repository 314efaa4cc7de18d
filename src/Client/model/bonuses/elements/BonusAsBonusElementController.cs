/*
 * Decides whether an element that links to another bonus is unpacked, kept as an item or skipped.
 * GetExtractMode looks up the linked row, then weighs the element's flags against the mode in the
 * roll arguments.
 */
using ObrelEngine.Utils;

namespace Bonuses;

/// <summary>Handles a bonus nested in another bonus. Only its items are given, never the nested bonus itself.</summary>
[Id(BonusElementType.Bonus)]
public sealed class BonusAsBonusElementController : BonusElementController
{
    public override bool GroupByDefault => false;

    public override void AddToModel(BonusRollArgs args, ItemModel item)
    {
    }

    public override ExtreactSubBonusesResult GetExtractMode(BonusRollArgs args, ItemModel item, out BonusEntry? subBonus)
    {
        var element = item.bonusItemEntry;
        subBonus = element.GetLink<BonusEntry>().Entry;
        if (subBonus is null)
            return ExtreactSubBonusesResult.Skip;
        // Tested before the mode, so such an element is extracted even under Skip or AllAsItem.
        if (element.BagBool)
            return ExtreactSubBonusesResult.Extract;

        // Without AsBonusBool the guarded cases do not match and the element is extracted, as it
        // is for Undefined when extractAll is off.
        return args.extreactSubBonusesMode switch
        {
            ExtreactSubBonusesMode.Undefined when args.extractAll && element.AsBonusBool => ExtreactSubBonusesResult.ReturnCombinedItem,
            ExtreactSubBonusesMode.MarkedAsItemExtractOthers when element.AsBonusBool => ExtreactSubBonusesResult.ReturnCombinedItem,
            ExtreactSubBonusesMode.AllAsItem => ExtreactSubBonusesResult.ReturnAsItem,
            ExtreactSubBonusesMode.Skip => ExtreactSubBonusesResult.Skip,
            _ => ExtreactSubBonusesResult.Extract,
        };
    }

    public override Type GetEntryType() => typeof(BonusEntry);
}
