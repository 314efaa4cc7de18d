namespace Bonuses;

/// <summary>Saves a roll's result list and merge options, to restore them after a nested bonus was rolled.</summary>
public readonly struct BonusRollArgsMemento(BonusRollArgs source)
{
    public readonly List<ItemModel>? resultItems = source.resultItems;

    private readonly bool forceCombineResults = source.forceCombineResults;
    private readonly bool forceCombineMoneyGroups = source.forceCombineMoneyGroups;
    private readonly bool saveBonuses = source.saveBonuses;

    public void Restore()
    {
        source.resultItems = resultItems;
        source.forceCombineResults = forceCombineResults;
        source.forceCombineMoneyGroups = forceCombineMoneyGroups;
        source.saveBonuses = saveBonuses;
    }
}
