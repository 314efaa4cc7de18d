using ObrelEngine.Utils;

namespace Bonuses;

/// <summary>The fallback for element types that have no controller. Their items can be rolled, but not given.</summary>
[Id(Name)]
public sealed class DefaultBonusElementController : BonusElementController
{
    internal const string Name = "default";

    public override bool GroupByDefault => false;

    public override void AddToModel(BonusRollArgs args, ItemModel item) => Refuse(args, item);

    public override Type? GetEntryType() => null;

    internal static void Refuse(BonusRollArgs args, ItemModel item)
    {
        if (!args.silent)
            throw new NotImplementedException($"unable to get bonus type from bonus {args.bonus} element {item.bonusItemEntry}");
    }
}
