/// <summary>Ids of the framework's "money" rows. The game has its own in <see cref="QuarnGameContentMoney"/>.</summary>
public static class Money
{
    public const int None = 0;
    public const int TestMoney = 1;
    public const int TotalCount = 8;
}
