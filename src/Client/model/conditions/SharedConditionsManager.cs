using ObrelEngine.Utils;

namespace ConditionsSharedLogic;

/// <summary>Computes the status of one type of condition on demand. Its id in the type table is the type's key.</summary>
[CachedType(CachedTypeMode.Normal)]
public interface ISharedConditionTracker
{
    int GetStatus(SharedConditionArgs args);
}

/// <summary>Computes the status of conditions that have no stored counter, through their trackers.</summary>
public static class SharedConditionsManager
{
    private static Dictionary<string, ISharedConditionTracker>? trackers_;

    public static void Init(IAssemblyScanner assemblyScanner)
    {
        trackers_ = [];
        foreach (var (key, type) in assemblyScanner.GetTypesMapByNameSafe<ISharedConditionTracker>())
            trackers_.Add(key, (ISharedConditionTracker)Activator.CreateInstance(type)!);
    }

    public static bool TryGetStatus(SharedConditionArgs args, out long status)
    {
        status = 0;
        if (trackers_ is null || args.condition?.type?.KeyId is not { } key || !trackers_.TryGetValue(key, out var tracker))
            return false;
        status = tracker.GetStatus(args);
        return true;
    }

    [ResetsStatics]
    private static void ResetStatics() => trackers_ = null;
}
