using QuarnGameContent;

namespace Quarn.ContentBuilder.Tables;

/// <summary>The ids of the currencies that have a fixed meaning in the game.</summary>
internal static class GameIds
{
    public const int Moss = QuarnGameContentMoney.GreenSphere;
    public const int Ember = QuarnGameContentMoney.RedSphere;
    public const int Coins = QuarnGameContentMoney.Coins;
    public const int Keystone = QuarnGameContentMoney.Keystone;

    /// <summary>The currencies that the pit gathers and plots take.</summary>
    public static readonly int[] Cargo = [Moss, Ember];
}
