namespace Conditions;

/// <param name="obj">What the conditions guard.</param>
public delegate void ConditionalObjectFulfilledHandler(object? obj, bool fulfilled);

/// <summary>Something that is available only while its conditions hold, with the state that their trackers keep for it.</summary>
public partial class ConditionalObjectsEntry
{
    /// <summary>True until the handler has been called for the first time.</summary>
    public bool virgin = true;

    /// <summary>The guarded object, which is passed to the handler.</summary>
    public object? obj;

    private bool? complexLogic_;
    private bool fulfilled_;

    public ConditionalObjectFulfilledHandler? fulfilledHandler { get; set; }

    /// <summary>Whether the conditions hold. Setting it calls the handler on every change, and always for the first value.</summary>
    public bool Fulfilled
    {
        get => fulfilled_;
        set
        {
            if (value == fulfilled_ && (fulfilledHandler == null || !virgin))
                return;
            fulfilled_ = value;
            if (fulfilledHandler == null)
                return;
            virgin = false;
            fulfilledHandler(obj, value);
        }
    }

    /// <summary>True when conditions form groups, of which one has to hold; otherwise all conditions have to.</summary>
    public bool complexLogic => complexLogic_ ??= HasGroups();

    public List<ConditionsEntry>? sortedConditions
    {
        get => Conditions.Items;
        set => Conditions.SetItems(value);
    }

    public void Reset()
    {
        obj = null;
        fulfilledHandler = null;
        virgin = true;
    }

    private bool HasGroups()
    {
        foreach (ConditionsEntry condition in Conditions)
        {
            if (condition.Logic == 1)
                return true;
        }

        return false;
    }
}
