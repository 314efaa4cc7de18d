using ObrelEngine.Utils;

namespace Conditions;

/// <summary>Measures one type of condition and reports the values. Its id in the type table is the type's key.</summary>
[CachedType(CachedTypeMode.Normal)]
public interface IConditionStatusTracker : IDisposable
{
    /// <summary>Raised with each measurement. It may repeat a value; the condition engine drops reports that change nothing.</summary>
    event Action<ConditionStatusChangedArgs>? StatusChanged;

    void Init(Context context);

    /// <summary>Reports the present status of one object.</summary>
    void Actualize(int entryId);

    /// <summary>The name that a condition's text shows for its object.</summary>
    string GetObjectName(int objectId);
}

/// <summary>A tracker that supplies its own values for a progress bar.</summary>
public interface IConditionCustomProgress : IDisposable
{
    bool GetProgress(ConditionsEntry condition, out long progress, out long total);
}
