using ObrelEngine.Utils;

namespace Conditions;

/// <param name="id">The id of the row in "conditional_objects".</param>
/// <param name="obj">What the conditions guard.</param>
/// <param name="handler">Called with the first result, and at every change.</param>
public delegate void ConditionalObjectActivatedHandler(int id, object? obj, ConditionalObjectFulfilledHandler? handler);

public delegate void ConditionalObjectDeactivatedHandler(int id);

/// <summary>Announces the conditional objects that are in use. Only their conditions are measured.</summary>
[CachedType(CachedTypeMode.Normal)]
public interface IConditionalObjectProvider : IDisposable
{
    event ConditionalObjectActivatedHandler? Activated;

    event ConditionalObjectDeactivatedHandler? Deactivated;

    void Init(Context context);
}
