/// <summary>Tech titles of "moments" rows.</summary>
public static class Moments
{
    public const string None = "None";
    public const int TotalCount = 15;
}
