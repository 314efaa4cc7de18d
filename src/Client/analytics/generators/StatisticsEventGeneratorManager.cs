using System.Diagnostics.CodeAnalysis;
using ObrelEngine.Utils;

namespace BramselCommon;

/// <summary>Creates and looks up the event generators: one for each base event that has one in the type table.</summary>
public static class StatisticsEventGeneratorManager
{
    private static OrderedDictionary<int, StatisticsEventGenerator> generators_ = [];
    private static Dictionary<int, Type>? map_;

    [MemberNotNull(nameof(map_))]
    public static void TryInitMap(Context context) =>
        map_ ??= AssemblyScannerUtils.GetTypesMap<StatisticsEventGenerator>(context.assemblyScanner);

    public static void Initialize(Context context)
    {
        TryInitMap(context);
        generators_ = new(map_.Count);
        foreach (var (eventId, type) in map_)
        {
            var generator = (StatisticsEventGenerator)Activator.CreateInstance(type)!;
            generator.Init(context, eventId);
            generators_[eventId] = generator;
        }
    }

    public static bool TryGet(int eventId, [NotNullWhen(true)] out StatisticsEventGenerator? generator) =>
        generators_.TryGetValue(eventId, out generator);

    /// <summary>The first generator of this class; null without one.</summary>
    public static T? Get<T>() where T : StatisticsEventGenerator => generators_.Values.OfType<T>().FirstOrDefault();

    public static void Dispose()
    {
        foreach (var generator in generators_.Values)
            generator.OnDispose();
        generators_.Clear();
    }

    [ResetsStatics]
    private static void ResetStatics() => (generators_, map_) = ([], null);
}

/// <summary>Runs the generators as long as its context lives. Optional: this game has none, and no loader adds it.</summary>
public sealed class EventsGeneratorSharedObject : ContextInstance
{
    protected override void OnInit() => StatisticsEventGeneratorManager.Initialize(context);

    protected override void DisposeIfInitialized() => StatisticsEventGeneratorManager.Dispose();
}
