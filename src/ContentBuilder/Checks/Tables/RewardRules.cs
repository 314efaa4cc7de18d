/*
 * Checks that bonuses can be unpacked and drawn as their rows promise, and that conditions are
 * able to change and to hold. Check goes through the elements first, then the bonuses made of
 * them, then the condition types and the conditions. Nested and TableOf resolve what an element
 * points to, and the rules on bonuses build on them, as does ElementsOf, which other code can call
 * to list what a bonus contains.
 */
using Quarn.ContentBuilder.Tables;
using static ConditionsSharedLogic.ConditionsLogicConditionTypes;
using static ShopConstructor.ShopConstructorConditionTypes;

namespace Quarn.ContentBuilder.Checks.Tables;

/// <summary>Validates bonuses, and the conditions under which things are offered.</summary>
internal static class RewardRules
{
    /// <summary>
    /// Types in this list need an object_type, while those in the next may not be used by any
    /// condition. FixedRowRules demands a row in condition_types for the types of both lists.
    /// </summary>
    public static readonly string[] MeasuredConditions = [HaveMoneyAbsolute, ABActive, DaysLeftFromOfferActivation, HaveDiscountStatus];
    public static readonly string[] UnmeasuredConditions = [OfferBought, shop_item_purchase_count, SubscriptionActive];

    public static void Check(Sources sources)
    {
        var tables = sources.Tables;
        foreach (var element in tables.Rows("bonus_elements"))
        {
            element.Need("bag", !element.Flag("bag"), "0: the game has no shuffle bags. Write 0.");
            ObjectExists(tables, element);
            // The value has to be above 0 just for money; for other elements it is not checked.
            if (TableOf(element) == "money")
                element.NeedAbove0("value");
        }

        foreach (var bonus in tables.Rows("bonus"))
        {
            BonusDoesNotHoldItself(tables, bonus);
            NestedAndWeightedStayApart(tables, bonus);
            WeightedAreDrawn(tables, bonus);
        }

        foreach (var type in tables.Rows("condition_types").Where(type => MeasuredConditions.Contains(type["key_id"])))
            type.Need("object_type", type["object_type"].Length > 0, "the table that its conditions speak of, or all of them share one value. Name it.");
        foreach (var condition in tables.Rows("conditions"))
            ConditionCanHold(condition);
    }

    /// <summary>The elements of these bonuses and of all that are nested in them, each once.</summary>
    public static IEnumerable<SourceRow> ElementsOf(SourceTables tables, IEnumerable<SourceRow?> bonuses)
    {
        // Remembering the bonuses already opened ends the walk in a circle and keeps a bonus that
        // is nested twice from giving its elements twice.
        var reached = new HashSet<SourceRow>();
        var open = new Stack<SourceRow?>(bonuses);
        while (open.TryPop(out var bonus))
        {
            if (bonus == null || !reached.Add(bonus))
                continue;
            foreach (var element in tables.Rows("bonus_elements", "bonus", bonus))
            {
                // An element without a nested bonus pushes null, which is dropped when popped. The
                // elements are produced lazily, while the caller enumerates.
                open.Push(Nested(tables, element));
                yield return element;
            }
        }
    }

    /// <summary>The table that an element's object is a row of; null for a type without objects.</summary>
    private static string? TableOf(SourceRow element) => element.Link("type")?["tech_title"] is ("money" or "bonus") and var table ? table : null;

    private static SourceRow? Nested(SourceTables tables, SourceRow element) => TableOf(element) == "bonus" ? tables.Find("bonus", element.Int("object")) : null;

    private static void ObjectExists(SourceTables tables, SourceRow element)
    {
        // The object column is a bare number and not a link, so its target is looked up here by
        // id. A broken table is passed over, or one bad file would bring an error for each element
        // that points to it.
        if (TableOf(element) is { } table && !tables.Csv(table).IsBroken)
            element.Need("object", tables.Find(table, element.Int("object")) != null, $"the id of a row of {table}. Write the number, not the key.");
    }

    private static void BonusDoesNotHoldItself(SourceTables tables, SourceRow bonus)
    {
        if (bonus.IsInCircle(outer => tables.Rows("bonus_elements", "bonus", outer).Select(element => Nested(tables, element))))
            bonus.Error("It holds itself, by way of its elements, and would be unpacked for ever. Remove one of the nested bonuses.");
    }

    private static void NestedAndWeightedStayApart(SourceTables tables, SourceRow bonus)
    {
        SourceRow[] elements = [.. tables.Rows("bonus_elements", "bonus", bonus)];
        // Weights are restricted only beside a nested bonus; without one, they are judged in
        // WeightedAreDrawn.
        if (!Array.Exists(elements, element => TableOf(element) == "bonus"))
            return;
        foreach (var element in elements)
            element.Need("weight", element.Float("weight") == 0, "0 beside a nested bonus, whose draws would count instead. Move it into a bonus of its own.");
    }

    private static void WeightedAreDrawn(SourceTables tables, SourceRow bonus)
    {
        // Splits the elements into those drawn by weight, under true, and those always given,
        // under false. A lookup returns an empty sequence for a key it lacks, so both can be asked
        // for.
        var elements = tables.Rows("bonus_elements", "bonus", bonus).ToLookup(element => element.Float("weight") > 0);

        // Beside an element that is always given, a draw may also end with nothing.
        string column = elements[false].Any() ? "drop_size_max" : "drop_size_min";
        // With weights 5 and 5, drop_size_min has to be 1 or more; with 0 and 5 it is enough that
        // drop_size_max is. A bonus without weights needs neither.
        bonus.Need(column, !elements[true].Any() || bonus.Int(column) > 0, "1 or more: so many of its elements with a weight are given. Write 1.");
    }

    private static void ConditionCanHold(SourceRow condition)
    {
        // A missing type is reported by SchemaRules, where condition_type is a needed link.
        if (condition.Link("condition_type") is not { } type)
            return;
        condition.Need("condition_type", !UnmeasuredConditions.Contains(type["key_id"]), "a type that the game measures; this one never changes. Take another.");

        // Below the threshold, 0 means "no bound"; at the threshold it is one.
        bool isBounded = type.Int("comparison_type") is ConditionComparisonType.MORE_OR_EQUALS or ConditionComparisonType.MORE
            && type.Int("comparison_type_max") == ConditionComparisonType.LESS && condition.Int("status") <= 0;
        // With "at least" as the lower comparison and "less than" as the upper, status 0 and
        // status_max 0 would ask for a value of at least 0 and below 0. With status 5 the same 0
        // sets no upper bound, so it passes.
        condition.Need("status_max", !isBounded || condition.Int("status_max") > 0, "more than 0: nothing is less than 0. Raise it, or raise status.");
    }
}
