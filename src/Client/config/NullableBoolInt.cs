/// <summary>A nullable bool that content stores as a number.</summary>
public static class NullableBoolInt
{
    public const int IsNull = 0;
    public const int True = 1;
    public const int False = 2;

    public static bool? Convert(int value) => value switch
    {
        True => true,
        False => false,
        _ => null,
    };
}
