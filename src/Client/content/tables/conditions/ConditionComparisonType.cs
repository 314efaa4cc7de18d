/// <summary>How a status is compared: the first three with the threshold, the others with the upper bound.</summary>
public static class ConditionComparisonType
{
    public const int EQUALS = 0;
    public const int MORE_OR_EQUALS = 1;
    public const int MORE = 2;
    public const int LESS = 0;
    public const int LESS_OR_EQUALS = 1;
}
