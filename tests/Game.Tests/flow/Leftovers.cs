/*
 * Tallies scenes, markers, enemies, timers, components, event subscriptions and tick handlers
 * under readable keys, and compares two such tallies. A test calls Count after a first visit and
 * passes the result to Since after a second; Since counts again and reports only what grew, such
 * as "timers: 2 -> 3". What the game keeps private is read by reflection through Field.
 */
using System.Collections;
using System.Reflection;
using ObrelEngine.Infrastructure;
using ObrelEngine.Utils;
using QuarnBuildingModule;
using QuarnGameBase;

namespace Quarn.Game.Tests.Flow;

/// <summary>Counts what a level could leave behind. Two visits to the same start window have to count the same.</summary>
internal static class Leftovers
{
    public static SortedDictionary<string, int> Count(Playthrough game)
    {
        var counts = new SortedDictionary<string, int>(StringComparer.Ordinal) { ["scenes"] = Scenes.All.Count };
        var markers = game.Service<MarkersManager>();
        counts["markers"] = markers.buildingMarkers.Count + markers.targetMarkers.Count;

        counts["enemies"] = game.Service<QuarnMobsManager>().Enemies.Count;
        counts["timers"] = ((ICollection)Field(game.Service<EngineTimerManager>(), "timers_")!).Count;

        var components = new List<Component>();
        Scenes.FindAll(components);
        foreach (var component in components)
            Add(component.GetType().Name);

        // Disposed subscriptions may still be in the list, so they are left out. An event without
        // a list adds nothing.
        foreach (PriorityEvent raised in ((IDictionary)Field(game.Permanent.events, "events_")!).Values)
            foreach (var subscription in raised.GetSubscriptions()?.Where(subscription => !subscription.Disposed) ?? [])
                Add($"{raised.debugName}: {subscription.GetDebugName()}");

        var time = game.Service<ITimeManager>();
        // An event declared like a field keeps its handlers in a private field of the same name,
        // which is null while nobody listens.
        foreach (var tick in (string[])[nameof(time.EachSecondTick), nameof(time.EachOneTenthSecondTick)])
            foreach (var handler in ((Delegate?)Field(time, tick))?.GetInvocationList() ?? [])
                Add($"{tick}: {handler.Method.DeclaringType}");
        return counts;

        void Add(string what) => counts[what] = counts.GetValueOrDefault(what) + 1;
    }

    /// <summary>Lines for what has become more.</summary>
    public static IEnumerable<string> Since(SortedDictionary<string, int> before, Playthrough game) =>
        from entry in Count(game)
        where entry.Value > before.GetValueOrDefault(entry.Key)
        select $"{entry.Key}: {before.GetValueOrDefault(entry.Key)} -> {entry.Value}";

    /// <summary>
    /// Searches the private fields of the object's own class, not those of its base classes. A
    /// wrong name ends in an exception instead of a count of zero.
    /// </summary>
    private static object? Field(object owner, string name) =>
        owner.GetType().GetField(name, BindingFlags.Instance | BindingFlags.NonPublic)!.GetValue(owner);
}
