namespace Conditions;

/// <param name="obj">What the conditions guard.</param>
public delegate void ConditionalObjectFulfilledHandler(object? obj, bool fulfilled);

/// <summary>Something that is there only while its conditions hold, with the state that their trackers keep for it.</summary>
public partial class ConditionalObjectsEntry
{
    /// <summary>No handler has been told yet.</summary>
    public bool virgin = true;

    /// <summary>Handed back to the handler.</summary>
    public object? obj;

    private bool? complexLogic_;
    private bool fulfilled_;

    public ConditionalObjectFulfilledHandler? fulfilledHandler { get; set; }

    /// <summary>Setting it tells the handler of every change, and of the first value in any case.</summary>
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

    /// <summary>Some conditions form groups, of which one has to hold; else all of them have to.</summary>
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
