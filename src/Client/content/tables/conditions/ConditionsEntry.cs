namespace Conditions;

public partial class ConditionsEntry : IRequirementsEntry
{
    private string? key;
    private ConditionTypesEntry? type_;

    /// <summary>The condition's type, cached once found; null while the link does not resolve.</summary>
    public ConditionTypesEntry? type
    {
        get => type_ ??= ConditionType.Entry;
        set => type_ = value;
    }

    string? IRequirementsEntry.RequirementId => type?.KeyId;

    int IRequirementsEntry.Key1 => 0;

    float IRequirementsEntry.Value => Status;

    float IRequirementsEntry.Value2 => StatusMax;

    float IRequirementsEntry.SortVal => SortVal;

    /// <summary>The key under which the player's status is counted. Cached, even when it is empty.</summary>
    public string GetId() => key ??= ConditionsContentUtils.GetKey(Id);
}
