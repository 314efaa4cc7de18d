using ObrelEngine.Utils;

namespace ConditionsSharedLogic;

/// <summary>Measures one type of condition whenever it is asked. Its id in the type table is the type's key.</summary>
[CachedType(CachedTypeMode.Normal)]
public interface ISharedConditionTracker
{
    int GetStatus(SharedConditionArgs args);
}

/// <summary>Answers for conditions whose status is not stored.</summary>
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
