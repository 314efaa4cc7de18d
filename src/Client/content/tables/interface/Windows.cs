/// <summary>Ids of the framework's "windows" rows.</summary>
public static class Windows
{
    public const int None = 0;
    public const int TotalCount = 11;
}
