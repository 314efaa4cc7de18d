/*
 * Follows each mob from its rows in quarn_mob_items to the items it wears, and checks that they
 * make up one figure. Check first looks at the slots and at circles between items, then takes the
 * mobs one by one: ItemsOf gathers the items, RigOf picks the body among them, AnchorsAreNodes
 * tests where the rest is hung, and ClipsOf finds the animations. The later steps need the results
 * of the earlier ones, so a mob without a usable rig is left after RigOf has reported it. Clips
 * are passed on to AnimationRules together with the rig.
 */
using Quarn.ContentBuilder.Animations;
using Quarn.ContentBuilder.Models;
using Quarn.ContentBuilder.Tables;

namespace Quarn.ContentBuilder.Checks.Tables;

/// <summary>Validates how mobs are assembled from items: a rig, and its attachments.</summary>
internal static class MobRules
{
    public static void Check(Sources sources)
    {
        var tables = sources.Tables;
        OneSlotIsTheRig(tables);
        foreach (var item in tables.Rows("item").Where(item => item.IsInCircle(row => Connected(tables, row))))
            item.Error("It is connected with itself, by way of other items, and would be put on for ever. Remove one of the connections.");
        foreach (var mob in tables.Rows("quarn_mobs"))
        {
            var items = ItemsOf(tables, mob);
            if (RigOf(sources, mob, items) is not { } rig)
                continue;
            AnchorsAreNodes(sources, rig, items);
            if (ClipsOf(mob, items) is { } clips)
                AnimationRules.CheckOnMob(sources, mob, clips, rig);
        }
    }

    /// <summary>
    /// An item can name others in two places: in rows of the list table, and in its own row. Both
    /// call the column connected_item, so appending the item itself lets one Select read them all.
    /// </summary>
    private static IEnumerable<SourceRow?> Connected(SourceTables tables, SourceRow item) =>
        tables.Rows("item_connected_item_list", "item", item).Append(item).Select(row => row.Link("connected_item"));

    private static List<SourceRow> ItemsOf(SourceTables tables, SourceRow mob)
    {
        List<SourceRow> items = [.. tables.Rows("quarn_mob_items", "mob", mob).Select(row => row.Link("item")).OfType<SourceRow>()];
        // The list grows while it is walked, so it needs an index; a foreach would throw. Except
        // drops items already gathered, which ends the loop even in a circle: from A, A adds B,
        // then B finds A present and adds nothing. The inner list is built before AddRange changes
        // items, because Except reads them. An item that the mob's own rows name twice stays in
        // twice, so RigOf counts a doubled rig as two.
        for (int i = 0; i < items.Count; i++)
            items.AddRange([.. Connected(tables, items[i]).OfType<SourceRow>().Except(items)]);
        return items;
    }

    private static void OneSlotIsTheRig(SourceTables tables)
    {
        SourceRow[] rigs = [.. tables.Rows("slots").Where(slot => slot.Flag("rig"))];
        if (rigs.Length == 0)
            tables.Error("slots", "No slot has rig 1, so no figure has a body. Give it to one.");
        rigs.NeedUnique("One slot is the rig: write 0 here.", "rig");
    }

    /// <summary>The row of "animations" that holds all of the mob's clips.</summary>
    private static SourceRow? ClipsOf(SourceRow mob, List<SourceRow> items)
    {
        // Distinct lets several items name the same set; just different ones count against the
        // mob.
        SourceRow[] sets = [.. items.Select(item => item.Link("animation")).OfType<SourceRow>().Distinct()];
        if (sets.Length != 1)
            mob.Error($"Its items have {sets.Length} animations, it needs one with all its clips: a second replaces the first. Name one, in the row of its rig in item.");
        foreach (var set in sets)
            set.Need("root_motion", set.Flag("root_motion"), $"1, or {mob} runs on the spot. Write 1.");
        // With no set or several there is no telling which clips would play, so null makes the
        // caller skip the animation check.
        return sets is [var only] ? only : null;
    }

    /// <summary>The rig's row of "item_model".</summary>
    private static SourceRow? RigOf(Sources sources, SourceRow mob, List<SourceRow> items)
    {
        var rigs = items.FindAll(item => item.Link("slot")?.Flag("rig") == true);
        if (rigs is not [var rig])
        {
            mob.Error($"It has {rigs.Count} items in the slot of the rig, needs one. Change its rows in quarn_mob_items.");
            return null;
        }

        var model = rig.Link("model_id");
        // Without a linked model the comparison with null is false, so this reports it, and the
        // null returned below makes Check skip the mob.
        rig.Need("model_id", model?["bundle"].Length > 0, $"a model with a bundle, or {mob} cannot be seen. Name one.");
        // The pattern does not match when no source is found, so a missing source is not called
        // "no rig" here.
        if (model != null && ModelSource.Find(sources, model["bundle"]) is { Rig: false })
            model.Error($"bundle is \"{model["bundle"]}\", which is no rig, but {mob} wears it as one. Write \"rig\": true in {ModelSource.FileOf(model["bundle"])}.");
        return model;
    }

    private static void AnchorsAreNodes(Sources sources, SourceRow rig, List<SourceRow> items)
    {
        if (ModelSource.Find(sources, rig["bundle"]) is not { } model)
            return;
        foreach (var worn in items.Select(item => item.Link("model_id")).OfType<SourceRow>())
        {
            // The anchor is looked up in the model of the rig, not in the worn one, as the rig is
            // what the item hangs on. An item without an anchor passes.
            if (worn.Link("anchor")?["tech_title"] is { } anchor && !model.Anchors.ContainsKey(anchor))
                worn.Error($"anchor is \"{anchor}\", but {ModelSource.FileOf(rig["bundle"])} has none of that name. {Spelling.Suggest(anchor, model.Anchors.Keys)}");
        }
    }
}
