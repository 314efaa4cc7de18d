/// <summary>Ids of the game's "money" rows.</summary>
public static class QuarnGameContentMoney
{
    public const int GreenSphere = 1;
    public const int RedSphere = 2;
    public const int Coins = 3;
    public const int Keystone = 5;
}
