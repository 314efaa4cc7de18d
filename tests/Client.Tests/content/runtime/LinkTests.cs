/*
 * Checks how rows find each other through links, lists and condition keys, and what happens when
 * the other row is missing. The constructor loads one set of tables with deliberate gaps, such as
 * item 9 and condition type 9, and each test reads it through Content. The last two tests cover
 * the caches behind these lookups: they must be emptied by Clear, belong to one content and cost
 * no memory once filled.
 */
using System.Diagnostics.CodeAnalysis;
using Conditions;
using Inventory;
using Quarn.Client.Tests.Core;
using Quarn.ContentBuilder.Packages;
using QuarnGameContent;
using Vantel.Amf;

namespace Quarn.Client.Tests.Content.Runtime;

public sealed class LinkTests : IDisposable
{
    private readonly Playground game = new();
    private readonly global::Content content;

    /// <summary>
    /// The conditions are out of order and two share a sort_val. Each item table links to item 9,
    /// which does not exist.
    /// </summary>
    public LinkTests() => content = game.permanent.LoadTables("""
        {
          "conditional_objects": [{"id": 1}],
          "condition_types": [{"id": 1, "key_id": "money", "object_type": "money"}, {"id": 2, "key_id": "level"}],
          "conditions": [
            {"id": 1, "conditional_object_id": 1, "sort_val": 3, "condition_type": 1, "object_id": 7},
            {"id": 3, "conditional_object_id": 1, "sort_val": 1, "condition_type": 1, "object_id": -3},
            {"id": 2, "conditional_object_id": 1, "sort_val": 1, "condition_type": 2, "object_id": 7},
            {"id": 4, "conditional_object_id": 2, "condition_type": 9}
          ],
          "item": [{"id": 1, "connected_item": 2}, {"id": 2}, {"id": 3}, {"id": 4}],
          "item_connected_item_list": [
            {"id": 1, "item": 1, "connected_item": 3, "mask": 2},
            {"id": 2, "item": 1, "connected_item": 4, "mask": 4},
            {"id": 3, "item": 1, "connected_item": 9}
          ],
          "quarn_mobs": [{"id": 1}],
          "quarn_mob_items": [{"id": 1, "mob": 1, "item": 2}, {"id": 2, "mob": 1, "item": 9}, {"id": 3, "mob": 1, "item": 1}],
          "slots": [{"id": 1, "tech_title": "hat"}]
        }
        """);

    public void Dispose() => game.Dispose();

    [Fact]
    public void ListsAreSortedAndKeepAPlaceForARowThatIsMissing()
    {
        // Conditions 2 and 3 share sort_val 1 and are ordered by id, then comes condition 1 with
        // sort_val 3.
        Assert.Equal([2, 3, 1], content.Get<ConditionalObjectsEntry>(1)!.Conditions.Select(condition => condition.Id));

        var items = content.Get<QuarnMobsEntry>(1)!.Items;
        // The missing item 9 keeps its place as null, so positions still match the rows of the
        // list.
        Assert.Equal([2, null, 1], items.Items!.Select(item => item?.Id));
        // Sorting must cope with the null entry and keep it in the count.
        items.Sort();
        Assert.Equal((3, true, false), (items.Count, items.TryGetValue(1, out _), items.TryGetValue(9, out _)));
    }

    /// <summary>
    /// Item 1 is there through addSelf and item 2 through its own column, whatever the mode. Item 3
    /// has mask 2 and comes with pvp true, item 4 has mask 4 and comes with false, and null brings
    /// both. The missing item 9 is left out.
    /// </summary>
    [Theory]
    [InlineData(null, new[] { 1, 2, 3, 4 })]
    [InlineData(true, new[] { 1, 2, 3 })]
    [InlineData(false, new[] { 1, 2, 4 })]
    public void AnItemBringsThoseOfItsMode(bool? pvp, int[] expected) =>
        Assert.Equal(expected, content.Get<ItemEntry>(1)!.GetConnectedItems(new ConnectItemArgs { pvp = pvp, addSelf = true }).Select(item => item.Id));

    /// <summary>
    /// The row adds the object id only if its type has an object_type and the id is positive: money
    /// with 7 gives money_7, with -3 just money. The type's key adds the id in each of these cases,
    /// as in level_7. A type is found by its bare key only, so money_7 gives -1. Condition 4 has no
    /// type, so both its keys are empty.
    /// </summary>
    [Theory]
    [InlineData(1, "money_7", "money_7", -1)]
    [InlineData(3, "money", "money_-3", 1)]
    [InlineData(2, "level", "level_7", 2)]
    [InlineData(4, "", "", -1)]
    public void AConditionAndItsTypeMakeTheirKeysApart(int id, string ofRow, string ofType, int typeOfKey)
    {
        var row = content.Get<ConditionsEntry>(id)!;
        Assert.Equal(
            (ofRow, ofType, typeOfKey),
            (row.GetId(), ConditionsContentUtils.GetKey(row.ConditionType, row.ObjectId), ConditionsContentUtils.GetTypeId(ofRow, content)));
    }

    [Fact]
    public void ANewDeployHasItsOwnConditionKeysAndCaches()
    {
        // Both lookups are made once before Clear, so that there are filled caches which it has to
        // empty.
        Assert.Single(content.GetSorted<SlotsEntry>());
        Assert.Single(content.GetTechTitled<SlotsEntry>());
        content.Clear();
        Assert.Empty(content.GetSorted<SlotsEntry>());
        Assert.Empty(content.GetTechTitled<SlotsEntry>());

        var next = game.permanent.LoadTables("""{"condition_types": [{"id": 5, "key_id": "money"}]}""");
        // The first content gave money the type 1. Finding 5 shows that the keys are kept per
        // content and not shared.
        Assert.Equal(5, ConditionsContentUtils.GetTypeId("money", next));
    }

    [Fact]
    public void LookUpsAllocateNothing()
    {
        // The text is written as a language file and read back, so the lookup runs on the same
        // nested form that a real file gives.
        var texts = LanguageFile.Write(ContentPackage.Schema, new Dictionary<string, string> { ["slots.title.1"] = "Hat" });
        ContentMap.localeMap = ((AmfArray)AmfReader.Read(new AmfRegistry(), texts)!).AssociativeElements;
        // The getter returns the key itself, so it creates no string that would count as garbage.
        Localisation.Getter = (string key, [NotNullWhen(true)] out string? text) => (text = key) is not null;
        // The first run fills the caches and may allocate. Without it the measured run would count
        // that work as well.
        LookUp();

        Assert.Equal(0, Garbage.Of(LookUp));

        void LookUp()
        {
            content.GetSettings<SlotsEntry>(out var slot);
            _ = (slot!.Title, content.GetMap<ItemEntry>(), content.GetSorted<SlotsEntry>(), content.GetTechTitled<SlotsEntry>(), Localisation.Get("key"));
            // Plain loops are used because LINQ would allocate by itself and hide what the lists
            // cost.
            foreach (var condition in content.Get<ConditionalObjectsEntry>(1)!.Conditions)
                _ = (condition.ConditionType.Entry, condition.ConditionType.IsNull);
            foreach (var item in content.Get<QuarnMobsEntry>(1)!.Items)
                _ = item;
        }
    }
}
