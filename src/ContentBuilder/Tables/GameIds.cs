using QuarnGameContent;

namespace Quarn.ContentBuilder.Tables;

/// <summary>The moneys that the game gives a meaning to.</summary>
internal static class GameIds
{
    public const int Moss = QuarnGameContentMoney.GreenSphere;
    public const int Ember = QuarnGameContentMoney.RedSphere;
    public const int Coins = QuarnGameContentMoney.Coins;
    public const int Keystone = QuarnGameContentMoney.Keystone;

    /// <summary>What the pit gathers and plots take.</summary>
    public static readonly int[] Cargo = [Moss, Ember];
}
