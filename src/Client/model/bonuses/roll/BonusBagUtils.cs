using SharedModel;

namespace Bonuses;

/// <summary>The state of a roll that draws from a shuffle bag.</summary>
public sealed class BonusBagArgs
{
    public BagSharedModel? bagModel;

    /// <summary>Tickets still to take.</summary>
    public int expect;
    public string? key;
    public BonusRollArgsMemento memento;

    /// <summary>Tickets taken so far.</summary>
    public int progress;
    public int seed;

    public void Reset()
    {
        bagModel = null;
        key = null;
        memento = default;
        expect = progress = seed = 0;
    }
}

/// <summary>Shuffle bags give each of their items once before any repeats. They cannot be started yet: the player's state has no place for one.</summary>
public static class BonusBagUtils
{
    public static void Start(BonusRollArgs args) =>
        throw new NotImplementedException($"Bonus {args.bonusId.Id} holds a shuffle bag, and those cannot start. Set \"bag\" to 0.");

    public static void End(BonusRollArgs args)
    {
    }

    public static void SetExpect(BonusRollArgs args)
    {
        var bonus = args.ExistingBonus;
        args.bag!.expect = Math.Max(1, args.random!.Range(bonus.DropSizeMin, Math.Max(bonus.DropSizeMin, bonus.DropSizeMax) + 1));
        args.resultItems = [];
    }

    /// <summary>Turns the roll's items into shuffled tickets and adds the next ones to the outer roll's result.</summary>
    /// <param name="emptyItems">How many tickets win nothing.</param>
    public static void Pick(BonusRollArgs args, int emptyItems)
    {
        var bag = args.bag!;
        List<ItemModel?> tickets = [.. args.resultItems!.SelectMany(TicketsOf), .. new ItemModel?[emptyItems]];
        args.resultItems!.Clear();
        if (tickets.Count == 0)
            return;

        new XorRandom(bag.seed).ShuffleList(tickets);
        var reachesEnd = bag.progress % tickets.Count + bag.expect >= tickets.Count;
        for (; bag.expect > 0; bag.expect--, bag.progress++)
            if (tickets[bag.progress % tickets.Count] is { } won)
                bag.memento.resultItems!.Add(won.Copy());
        if (reachesEnd)
            bag.seed = args.random!.Next();
    }

    private static IEnumerable<ItemModel> TicketsOf(ItemModel item)
    {
        if (item.TryCombineOnReceive || item.count <= 1)
            return [item];
        var single = item.Copy();
        single.countRange = new IntRange(1);
        return Enumerable.Repeat(single, item.count);
    }
}
