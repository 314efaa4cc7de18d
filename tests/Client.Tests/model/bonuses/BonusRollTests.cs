/*
 * Rolls bonuses from small tables and compares the items with a compact text, so that a change in
 * drawing, grouping or order shows up. PlayerState loads the tables, Roll takes BonusRoll from its
 * context and passes on the args, and Text writes the items in the order they came. The args also
 * carry results back, such as the random generator and the result items. Other tests go through
 * commands, a shuffle bag, or a context with its own component assigner.
 */
using Bonuses;
using BonusRouletteModule;
using ObrelEngine.Utils;
using Quarn.Client.Tests.Ui;
using SharedModel;

namespace Quarn.Client.Tests.Model.Bonuses;

public sealed class BonusRollTests
{
    /// <summary>
    /// Cells follow the column order, and trailing ones may be missing. Row 51 puts bonus 3 into
    /// bonus 5 with value 2 and rarity 3; row 14 has probability -1 and does not turn up in the
    /// expected items.
    /// </summary>
    private const string Tables = BonusTables.Common + """
        bonus id drop_size_min drop_size_max
          1 0 0  # plain
          2 0 0  # by chance
          3 2 2  # two of three
          4 5 5  # more draws than elements
          5 1 1  # bonus 3 twice, and one of two
          6 0 0  # bonus 1 as one item
          7 0 0  # holds itself
        bonus_elements id bonus type object value probability weight rarity as_bonus
          11 1 1 1 10
          12 1 1 2 5 100
          13 1 1 1 7
          14 1 1 1 99 -1
          21 2 1 1 1 50
          22 2 1 1 2 50
          23 2 1 1 3
          24 2 1 1 4 50
          31 3 1 1 1 0 1
          32 3 1 1 20 0 2
          33 3 1 1 300 0 7
          41 4 1 1 1 0 1
          42 4 1 2 2 0 1
          51 5 2 3 2 0 0 3
          52 5 1 2 8 0 1
          53 5 1 2 9 0 1
          61 6 2 1 1 0 0 0 1
          62 6 3 0 1
          71 7 2 7 2
        """;

    /// <summary>Saved seeds and the rewards that players were shown depend on these.</summary>
    [Theory]
    [InlineData(1, 7, "10x1 5x2 7x1", 0)]
    [InlineData(2, 7, "3x1 4x1", 3)]
    [InlineData(2, 12345, "2x1 3x1", 3)]
    [InlineData(3, 7, "20x1 300x1", 3)]
    [InlineData(3, 12345, "300x1 20x1", 3)]
    [InlineData(4, 12345, "2x2 1x1", 6)]
    [InlineData(5, 12345, "300x1 20x1 300x1 20x1 8x2", 8)]
    public void ASeedGivesItsItemsAndUsesUpItsNumbers(int bonus, int seed, string items, int numbers)
    {
        using var state = new PlayerState().With(Tables);
        var args = new BonusRollArgs { bonusId = bonus, randomSeed = seed };
        Assert.Equal(items, Text(Roll(state, args)));

        // Replays the seed by hand to count the numbers used. Bonus 2 takes 3, one for each
        // element with probability 50. The others fit one number for the drop size and one for
        // each draw: bonus 4 takes 1 + 5, and bonus 5 takes 2 of its own plus 2 * 3 for the inner
        // rolls.
        var expected = new XorRandom(seed);
        for (var i = 0; i < numbers; i++)
            expected.Next();
        Assert.Equal(expected.Currnet, args.random!.Currnet);
    }

    [Fact]
    public void AfterAnInnerBonusTheOuterOneIsCurrentAgain()
    {
        using var state = new PlayerState().With(Tables);
        var items = Roll(state, new BonusRollArgs { bonusId = 5 });
        // The four items from the two inner rolls carry rarity 3 from row 51. The last comes from
        // row 52 or 53, which name no rarity, so a 3 there would mean that the inner roll's state
        // had leaked out.
        Assert.Equal([3, 3, 3, 3, 1], items.Select(item => item.levelRarity.ResultRarity));

        var twice = Roll(state, new BonusRollArgs { bonusId = 6, multiplier = 2 });
        Assert.Equal(2, twice.Count(item => item.typeId == BonusTables.NoAdsType));
    }

    /// <summary>
    /// Bonus 1 without options gives "10x1 5x2 7x1". Receiving groups by money, 10 + 7 = 17, while
    /// forced combining across moneys gives 10 + 5 + 7 = 22. The multiplier 1.1 turns 5.5 into 6
    /// and 7.7 into 8. Rolling only money 2 keeps the other items with count 0, and receiving then
    /// joins those two zeros. Even indexes are 0 and 2, which drops the 5.
    /// </summary>
    public static TheoryData<string, Action<BonusRollArgs>> Options => new()
    {
        { "5x2 17x1", args => args.received = true },
        { "22x1", args => args.forceCombineResults = args.forceCombineMoneyGroups = true },
        { "11x1 6x2 8x1", args => args.moneyMultiplier = 1.1f },
        { "0x1 5x2 0x1", args => args.rollOnlyMoneyType = 2 },
        { "5x2 0x1", args => (args.rollOnlyMoneyType, args.received) = (2, true) },
        { "10x1 7x1", args => args.rollOnlyEvenIndexItems = true },
        { "5x2", args => (args.excludeItems, args.visabilityGetter) = (element => element.Id == 11, (_, id) => id != 13) },
        { "", args => args.excludeTypes = ["money"] },
        { "", args => args.playerLevel = 3 },
    };

    [Theory]
    [MemberData(nameof(Options))]
    public void OptionsChangeWhatComes(string items, Action<BonusRollArgs> choose)
    {
        using var state = new PlayerState().With(Tables);
        var args = new BonusRollArgs { bonusId = 1 };
        choose(args);
        Assert.Equal(items, Text(Roll(state, args)));
    }

    [Theory]
    [InlineData(2, false, "1x1? 2x1? 3x1 4x1?")]
    [InlineData(3, false, "1x1? 20x1? 300x1?")]
    [InlineData(3, true, "320x1?")]
    [InlineData(4, false, "1x1 2x2")]
    public void ShowingAllDrawsNothingAndTellsWhatIsUncertain(int bonus, bool merges, string items)
    {
        using var state = new PlayerState().With(Tables);
        // A "?" marks an item that a real roll might not give. Bonus 4 has none, as its five draws
        // exceed its two elements. Merged, bonus 3 shows 320 and not 321: two draws can give at
        // most 300 + 20.
        var args = new BonusRollArgs { bonusId = bonus, randomSeed = 7, extractAll = true, forceCombineResults = merges };
        Assert.Equal(items, Text(Roll(state, args)));
        Assert.Equal(7, args.random!.Currnet);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ACombinedItemGivesEachRolledOneOnceInItsOwnMoney(bool shownFirst)
    {
        using var state = new PlayerState().With(Tables);
        var args = new BonusRollArgs
        {
            bonusId = 6,
            extreactSubBonusesMode = ExtreactSubBonusesMode.MarkedAsItemExtractOthers,
            addItemsToSharedModel = !shownFirst,
            modelManager = state.Records,
        };
        // Records can be written only while a command runs, so the roll that adds its items itself
        // is wrapped in one. The first item stands for bonus 1 as a whole, hence 10 + 5 + 7 = 22,
        // but must pay out 17 of money 1 and 5 of money 2.
        state.Do(_ => Roll(state, args));
        Assert.Equal((22, true), (args.resultItems![0].count, args.resultItems[0].locked));
        // Only a roll that did not write its items is paid out here; otherwise the player would
        // get them twice.
        if (shownFirst)
            args.resultItems.ForEach(item => state.Run(new AddBonusItemCommand(item)));

        Assert.Equal((17, 5), (state.Money(1), state.Money(2)));
        Assert.True(state.Records.GetNode<AdsSharedModel>().NoAdsFlag);
    }

    /// <summary>
    /// Amount 0 still gives one roll, 17, and amount 3 of the nested type gives 3 * 17 = 51. With
    /// the no_ads type, bonus 1 is not rolled at all. Bonus 7 holds itself and 99 has no row, so
    /// both fail without paying.
    /// </summary>
    [Theory]
    [InlineData(1, 0, 0, CommandOutcome.Done, 17, false)]
    [InlineData(1, 3, BonusTables.NestedType, CommandOutcome.Done, 51, false)]
    [InlineData(1, 1, BonusTables.NoAdsType, CommandOutcome.Done, 0, true)]
    [InlineData(7, 1, 0, CommandOutcome.Failed, 0, false)]
    [InlineData(99, 1, 0, CommandOutcome.Failed, 0, false)]
    public void TheCommandRollsABonusOrGivesSingleItems(int bonus, int amount, int type, CommandOutcome outcome, int money, bool noAds)
    {
        using var state = new PlayerState().With(Tables);
        Assert.Equal(outcome, state.Run(new AddBonusCommand { BonusId = bonus, Amount = amount, Type = type }).Outcome);
        Assert.Equal((money, noAds), (state.Money(1), state.Records.GetNode<AdsSharedModel>().NoAdsFlag));
    }

    [Fact]
    public void ARollBeforeTheDeployFailsAndSpoilsNoLaterOne()
    {
        using var state = new PlayerState();
        Assert.Throws<InvalidOperationException>(() => state.Context.GetSharedObject<BonusElementsUtils>());
        Assert.Equal(CommandOutcome.Failed, state.Run(new AddBonusCommand { BonusId = 1 }).Outcome);

        // The same context is used again, so anything half made and kept from the two failures
        // would spoil this roll.
        state.With(Tables).Run(new AddBonusCommand { BonusId = 1 });
        Assert.Equal(17, state.Money(1));
    }

    [Fact]
    public void ScreensGetItemsInOrderWithTheirIconAndRarityButNoHiddenOnes()
    {
        using var state = new PlayerState().With(BonusTables.Common + """
            bonus id
              1
            bonus_elements id bonus type object value hidden
              1 1 1 1 10 1
              2 1 1 3 20
              3 1 3 0 1
            """);
        var items = Roll(state, new BonusRollArgs { bonusId = 1 });
        // Type no_ads has sort 1 and money has 2, so row 3 leads. Of the two money rows, the one
        // with the higher rarity and value comes first.
        Assert.Equal([3, 2, 1], items.Order().Select(item => item.bonusItemEntry.Id));

        var utils = items[0].Utils;
        Assert.Null(utils.GetViewData(items[0]));
        // Row 2 gives money 3, and the icon 13 and rarity 2 come from that money's row.
        var shown = utils.GetViewData(items[1])!;
        Assert.Equal((3, "20", 13, 2), (shown.id, shown.countString, shown.icon.Id, shown.rarity!.Id));
    }

    [Fact]
    public void AShuffleBagGivesEachUnitOnceInARoundAndIsThenShuffledAnew()
    {
        using var state = new PlayerState().With(Tables);
        var args = new BonusRollArgs { bonusId = 3, context = state.Context, random = new XorRandom(7), resultItems = [] };
        args.bag = new BonusBagArgs { seed = 5, memento = new BonusRollArgsMemento(args) };
        // The bag holds six units: three single no_ads, one undivided 50 of money and two empty
        // ones. Bonus 3 draws two at a time, so the third pick ends the round; until then the seed
        // must stay 5.
        for (var pick = 0; pick < 3; pick++)
        {
            Assert.Equal(5, args.bag.seed);
            BonusBagUtils.SetExpect(args);
            args.resultItems.AddRange([new ItemModel(BonusTables.NoAdsType, 3), new ItemModel(BonusTables.MoneyType, 50)]);
            BonusBagUtils.Pick(args, emptyItems: 2);
        }

        Assert.Equal([1, 1, 1, 50], args.bag.memento.resultItems!.Select(item => item.count).Order());
        Assert.NotEqual(5, args.bag.seed);
    }

    [Fact]
    public void AnAssignersComponentIsSyncedAndCanRefuseAMerge()
    {
        using var state = new PlayerState().With(Tables);
        // The roll has to come from this context, because Roll would use state.Context, which
        // lacks the test's scanner.
        var context = new Context("Shop", state.Context, state.Context.content, new WithAssigner());
        var items = context.GetSharedObject<BonusRoll>().RollItems(new BonusRollArgs { bonusId = 1, forceCombineResults = true });
        Assert.Equal("10x1 5x2 7x1", Text(items));
        Assert.All(items, item => Assert.Same(item, item.GetComponent<Loner>()!.Synced));
    }

    private static List<ItemModel> Roll(PlayerState state, BonusRollArgs args) => state.Context.GetSharedObject<BonusRoll>().RollItems(args);

    /// <summary>
    /// "10x1" means 10 of object 1, which is a money id for money items.
    /// </summary>
    private static string Text(List<ItemModel> items) =>
        string.Join(' ', items.Select(item => $"{item.GetCount()}x{item.bonusItemEntry.Object}{(item.guaranteed ? "" : "?")}"));

    private sealed class WithAssigner : FixedScanner
    {
        /// <summary>
        /// Only the assigner lookup is replaced; other types still come from the real scanner.
        /// </summary>
        public override Dictionary<string, Type> GetTypesMapByNameSafe<T>() => typeof(T) == typeof(IBonusElementComponentAssigner)
            ? new() { ["loner"] = typeof(LonerAssigner) }
            : new DynamicAssemblyScanner().GetTypesMapByNameSafe<T>();
    }

    private sealed class LonerAssigner : IBonusElementComponentAssigner<MoneyBonusElementModelController>
    {
        protected override void AddComponent(ItemModel item, MoneyBonusElementModelController controller) => item.AddComponent<Loner>();
    }

    private sealed class Loner : ItemModelComponentBase, ISyncComponent, IGroupableItemComponent
    {
        public ItemModel? Synced { get; private set; }

        public void Sync() => Synced = master_;

        /// <summary>
        /// Refusing here keeps the 10 and the 7 of money 1 apart although the roll asks for
        /// combining.
        /// </summary>
        public bool TryGroup(ItemModel item, ref BonusCombineMode mode) => false;
    }
}
