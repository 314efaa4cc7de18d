/*
 * Reports rows that would leave the shop inconsistent, such as a sale without a bonus or a place
 * that the shop window doesn't have. Check is the entry and hands the tables, often row by row, to
 * the private methods. These share no state, so none needs another to have run before it. Rows of
 * one offer are tied by the pair shop_item and index, and several rules look up a partner row by
 * it. Where a shop_item link leads to no row, the rules that follow it pass the row over.
 */
using System.Text.Json;
using Quarn.ContentBuilder.Tables;
using Quarn.ContentBuilder.Templates;
using static ConditionsSharedLogic.ConditionsLogicConditionTypes;

namespace Quarn.ContentBuilder.Checks.Tables;

/// <summary>Validates the shop's items and their prices.</summary>
internal static class ShopRules
{
    /// <summary>
    /// In these tables shop_item and index together must be unique, because the index ties an
    /// item's rows together across tables. shop_item_price needs no entry: ItemHasOneWayToPay
    /// allows one row for each item.
    /// </summary>
    private static readonly string[] SlotTables = ["shop_item_bonuses", "shop_item_inapps", "shop_item_label", "shop_item_timer"];

    private static readonly string[] ProductTypes = ["consumable", "nonconsumable", "subscription"];

    public static void Check(Sources sources)
    {
        var tables = sources.Tables;
        NothingStandsTwice(tables);
        foreach (var item in tables.Rows("shop_items"))
        {
            item.Need("subscription", !item.Flag("subscription"), "0: nothing learns when a subscription ends. Sell it as a plain item.");
            item.Need("prefab_name", ShopCards.Names.Contains(item["prefab_name"]), $"the template of a card. Take {string.Join(" or ", ShopCards.Names)}.");
            ItemHasOneWayToPay(tables, item);
            EverySaleGivesBonus(tables, item);
        }

        // Reported is a bonus row that exists but has no elements; a link to no row passes this
        // rule.
        foreach (var given in tables.Rows("shop_item_bonuses"))
            given.Need("bonus", given.Link("bonus") is not { } bonus || RewardRules.ElementsOf(tables, [bonus]).Any(), "one with elements, or the player gets nothing. Add a row to bonus_elements.");
        foreach (var place in tables.Rows("shop_inner_items"))
        {
            NeedPlace(place, ShopWindow.CellCount, "cell");
            NothingIsAboutAds(tables, place);
        }

        foreach (var title in tables.Rows("shop_titles"))
            NeedPlace(title, ShopWindow.TitleCount, "section");
        foreach (var sale in tables.Rows("shop_item_inapps"))
        {
            StoreSellsItAgain(sale);
            DiscountEnds(tables, sale);
        }

        foreach (var batch in tables.Rows("money_batch"))
            PriceIsMoneyOrAd(tables, batch);
        foreach (var element in tables.Rows("money_batch_element"))
            element.NeedAbove0("amount");
        foreach (var product in tables.Rows("inapps"))
        {
            product.Need("appstore_id", product["appstore_id"].Length > 0, "the product's name in the store. Write it.");
            product.Need("product_type", ProductTypes.Contains(product["product_type"]), $"{string.Join(" or ", ProductTypes)}. Take one of these.");
        }

        ProductsHavePricesInTheTestStore(sources);
        foreach (var cell in tables.Rows("ad_booster_cells"))
            cell.NeedAbove0("weight");
    }

    /// <summary>
    /// Indexes count from 1. With a count of 6, the indexes 1 and 6 pass, while 0 and 7 are
    /// reported.
    /// </summary>
    private static void NeedPlace(SourceRow row, int count, string place) =>
        row.Need("index", row.Int("index") is >= 1 and var index && index <= count,
            $"1 to {count}: the shop has no other {place}. Take a free one, or add one to {nameof(ShopWindow)}.cs.");

    private static void NothingStandsTwice(SourceTables tables)
    {
        foreach (string table in SlotTables)
            tables.Rows(table).NeedUnique("Take another index, or remove one of the rows.", "shop_item", "index");
        tables.Rows("shop_item_inapps").NeedUnique("A product of the store buys one item: add another to inapps.", "inapp");
        // This key and the next forbid different things: the same item at indexes 1 and 4 of a
        // shop, and two items at index 1. One item may still stand in two shops.
        tables.Rows("shop_inner_items").NeedUnique("An item has one place in the shop: remove one of the rows.", "shop", "shop_item");
        tables.Rows("shop_inner_items").NeedUnique("A place shows one item: take another index.", "shop", "index");
        tables.Rows("shop_titles").NeedUnique("A place shows one title: take another index.", "shop", "index");
        tables.Rows("inapps").NeedUnique("Give each product the name that it has in the store.", "appstore_id");
        tables.Rows("ad_booster_cells").NeedUnique("A wheel knows its cells by their multipliers: take another.", "ad_boosters", "multiplier");
    }

    private static void ItemHasOneWayToPay(SourceTables tables, SourceRow item)
    {
        SourceRow[] prices = [.. tables.Rows("shop_item_price", "shop_item", item)];
        prices.NeedUnique("An item has one price at most: remove one of the rows.", "shop_item");
        if (prices is [var price, ..] && tables.Rows("shop_item_inapps", "shop_item", item).Any())
            price.Error($"{item} has a price beside its rows in shop_item_inapps. Keep one way to pay.");
    }

    private static void EverySaleGivesBonus(SourceTables tables, SourceRow item)
    {
        // Prices and products are matched with bonuses by index: with bonuses at 1 and 2, a sale
        // at 3 is reported at its own row. An item with neither prices nor products has nothing to
        // match and passes.
        int[] rewarded = [.. tables.Rows("shop_item_bonuses", "shop_item", item).Select(row => row.Int("index"))];
        foreach (var sale in tables.Rows("shop_item_price", "shop_item", item).Concat(tables.Rows("shop_item_inapps", "shop_item", item)))
            sale.Need("index", rewarded.Contains(sale.Int("index")), "a bonus with the same index, or the player pays for nothing. Add a row to shop_item_bonuses.");
    }

    private static void PriceIsMoneyOrAd(SourceTables tables, SourceRow batch)
    {
        // An ad without money passes, and so does money without an ad. A batch with neither is
        // free, and passes only if a timer locks the item at each price that uses the batch. If no
        // price uses it, it passes too, because All is true for an empty list.
        bool hasMoney = tables.Rows("money_batch_element", "money_batch", batch).Any();
        if (batch.Flag("for_ads") && hasMoney)
            batch.Error("for_ads is 1, but money_batch_element has rows for it. Remove them, or write 0.");
        else if (!batch.Flag("for_ads") && !hasMoney && !tables.Rows("shop_item_price", "price", batch).All(price => IsLockedAfterSale(tables, price)))
            batch.Error("for_ads is 0, but it holds no money. Add a row to money_batch_element, or lock the free item with a row in shop_item_timer.");
    }

    /// <summary>
    /// The timer must have the price's own index, and either hold till the reset or last longer
    /// than 0: one at index 2 doesn't lock a price at index 1. A price whose item is not found
    /// counts as locked, so the batch isn't blamed for it.
    /// </summary>
    private static bool IsLockedAfterSale(SourceTables tables, SourceRow price) =>
        price.Link("shop_item") is not { } item
        || tables.Rows("shop_item_timer", "shop_item", item).Any(timer => timer.Int("index") == price.Int("index") && (timer.Flag("till_reset") || timer.Int("timer") > 0));

    private static void StoreSellsItAgain(SourceRow sale)
    {
        // The report goes to the product's row, not to the sale's. The test names the two refused
        // types instead of asking for "consumable", so a misspelt type is reported once, by Check.
        if (sale.Link("inapp") is { } product && sale.Link("shop_item") is { } item && item.Flag("consumable"))
            product.Need("product_type", product["product_type"] is not ("nonconsumable" or "subscription"),
                $"consumable: shop_items lets players buy {item} again, and the store sells any other product once. Change one of the two.");
    }

    private static void DiscountEnds(SourceTables tables, SourceRow sale)
    {
        if (sale.Int("timer") <= 0 || sale.Link("shop_item") is not { } item)
            return;
        // A missing condition link leaves this false. Otherwise one row of conditions is enough,
        // but that same row must have both the discount type and this item's id: a discount
        // condition on item 8 doesn't gate a sale of item 7.
        bool isGated = sale.Link("condition") is { } gate && tables.Rows("conditions", "conditional_object_id", gate)
            .Any(condition => condition.Link("condition_type")?["key_id"] == HaveDiscountStatus && condition.Int("object_id") == item.Id);
        sale.Need("condition", isGated, $"a condition on the discount state of item {item.Id}, or the old price stays for ever. Link one, or write timer 0.");
    }

    private static void ProductsHavePricesInTheTestStore(Sources sources)
    {
        const string file = $"resources/{TestStore.CatalogueResource}.json";
        if (sources.Read<Dictionary<string, JsonElement>>(file) is not { } catalogue)
            return;
        // If Products is missing or is no list, the default enumerator yields nothing, so each
        // product with a store name is reported as unpriced.
        var offers = catalogue.GetValueOrDefault("Products") is { ValueKind: JsonValueKind.Array } products ? products.EnumerateArray() : default;
        string[] priced = [.. offers.Where(offer => TextOf(offer, "PriceText").Length > 0).Select(offer => TextOf(offer, "Id"))];
        foreach (var product in sources.Tables.Rows("inapps").Where(row => row["appstore_id"].Length > 0))
            product.Prefer("appstore_id", priced.Contains(product["appstore_id"]), $"an Id with a PriceText in {file}, or the test store shows no price. Add it there.");

        // Gives an empty text for a missing member, for a JSON null and for an offer that is no
        // object, so such an offer counts as unpriced instead of throwing.
        static string TextOf(JsonElement offer, string member) =>
            offer.ValueKind == JsonValueKind.Object && offer.TryGetProperty(member, out var text) ? text.ToString() : "";
    }

    /// <summary>The game has no ad network, so neither an ad price nor what skips ads may be on sale.</summary>
    private static void NothingIsAboutAds(SourceTables tables, SourceRow place)
    {
        if (place.Link("shop_item") is not { } item)
            return;
        if (tables.Rows("shop_item_price", "shop_item", item).Any(price => price.Link("price")?.Flag("for_ads") == true))
            place.Error($"{item} is paid with an ad, but the game shows none. Give it another price, or remove this row.");

        // Stays null if row 1 or its link is missing. The comparison in SkipsAds is then false for
        // any object, and "no_ads" alone is still caught.
        int? tickets = tables.Find("common_ads_settings", 1)?.Link("ads_tickets")?.Id;
        var bonuses = tables.Rows("shop_item_bonuses", "shop_item", item).Select(row => row.Link("bonus"));
        if (RewardRules.ElementsOf(tables, bonuses).Any(SkipsAds))
            place.Error($"{item} gives tickets or \"no_ads\", but the game shows no ads. Give it another bonus, or remove this row.");

        bool SkipsAds(SourceRow element) => element.Link("type")?["tech_title"] switch
        {
            "no_ads" => true,
            "money" => element.Int("object") == tickets,
            _ => false,
        };
    }
}
