/*
 * Starts the game headless without its levels, adds 100 shop items with a condition each, and
 * times what the condition trackers do on the clock's second tick. One handler subscribed before
 * the trackers and one after them enclose their work. The result is 0 only if no command finished
 * while measuring and there are at least as many counters as items; otherwise the second was not
 * quiet or the items were not tracked.
 */
using System.Diagnostics;
using Conditions;
using ConditionsSharedLogic;
using ObrelEngine.Infrastructure;
using Quarn.Game;
using SaveSystem;
using SharedModel;
using ShopSharedLogic;

namespace Quarn.Benchmarks.Model;

/// <summary>What a second costs in which 100 gated shop items are measured, and no status changes.</summary>
internal static class ConditionsMeasurement
{
    private const int Items = 100;
    private const int FirstId = 9000;
    private const int Seconds = 3000;

    public static int Run(string[] arguments)
    {
        using var host = new HeadlessHost(GameSetup.Options);
        Context? context = null;
        host.Step();
        // The callback receives the permanent context in place of the levels starting. A frame has
        // to run before it, so that the executor can be found.
        Scenes.FindFirst<Executor>()!.InPlaceOfLevels = permanent => context = permanent;
        host.StepUntil(() => context != null, 600);
        var loading = context!.GetSharedObject<SaveSystemController>().Load();
        host.StepUntil(() => loading.IsCompleted, 600);

        // The trackers subscribe between these two, and handlers run in the order of their subscription.
        var clock = context.GetSharedObject<ITimeManager>();
        List<double> milliseconds = new(2 * Seconds);
        long start = 0, bytes = 0;
        clock.EachSecondTick += () => (bytes, start) = (GC.GetAllocatedBytesForCurrentThread(), Stopwatch.GetTimestamp());
        context.GetSharedObject<ConditionsTrackersController>().Start();
        clock.EachSecondTick += () =>
        {
            milliseconds.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            // Until here the variable holds the count from before the trackers, and from here the
            // difference. The printed value is therefore that of the last second.
            bytes = GC.GetAllocatedBytesForCurrentThread() - bytes;
        };

        AddGatedItems(context);
        // Twenty steps of a quarter second make five seconds in which the new items settle. Their
        // times are thrown away below, and commands are counted only from then on.
        host.Step(20, 0.25f);
        int commands = 0;
        context.GetSharedObject<ISharedCommandsManager>().CommandFinished += _ => commands++;
        milliseconds.Clear();
        // Four quarter steps make one second, so 12000 steps cover the 3000 seconds.
        host.Step(4 * Seconds, 0.25f);

        int counters = context.GetSharedObject<ISharedModelManager>().GetNodes<ConditionCounterSharedModel>().Count;
        Timings.Print($"a quiet second with {Items} gated items ({counters} counters, {commands} commands, {bytes} bytes)", milliseconds);
        return commands == 0 && counters >= Items ? 0 : 1;
    }

    /// <summary>Each item has a running discount, and a gate that asks whether it is over.</summary>
    private static void AddGatedItems(Context context)
    {
        var content = context.content!;
        var commands = context.GetSharedObject<ISharedCommandsManager>();
        int type = ConditionsContentUtils.GetTypeId(ConditionsLogicConditionTypes.HaveDiscountStatus, content);
        // Item, gate and condition share one id, from 9000 to 9099, which is how the condition's
        // ObjectId finds its item and ConditionalObjectId its gate.
        for (int id = FirstId; id < FirstId + Items; id++)
        {
            var item = content.GetMap<global::Shop.ShopItemsEntry>()[id] = new() { Id = id };
            item.CreateLinks();
            var gate = content.GetMap<ConditionalObjectsEntry>()[id] = new() { Id = id };
            // The links have to be created before the next statement adds a condition to the
            // gate's list.
            gate.CreateLinks();
            gate.Conditions.AddItem(content.GetMap<ConditionsEntry>()[id] = new()
            {
                Id = id,
                ConditionalObjectId = id,
                ConditionType = type,
                ObjectId = id,
                Status = ConditionsLogic.ShopItemDiscountStatusTracker.Over,
            });
            context.GetSharedObject<ConditionsTrackersController>().SyncActivatedObject(gate, refresh: false);
            // The discount lasts ten times as long as the measurement, so none runs out meanwhile,
            // and the awaited status "Over" is not reached.
            commands.Add(new SetShopItemDicountTimerCommand(id, commands.TimeManager.CurrentTimestamp + 10 * Seconds));
        }
    }
}
