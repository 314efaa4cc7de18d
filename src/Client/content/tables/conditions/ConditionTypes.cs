/// <summary>Key prefixes of "condition_types" rows.</summary>
public static class ConditionTypes
{
    public const string None = "None";
}
