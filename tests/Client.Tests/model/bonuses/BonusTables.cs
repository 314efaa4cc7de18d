namespace Quarn.Client.Tests.Model.Bonuses;

internal static class BonusTables
{
    public const int MoneyType = 1;
    public const int NestedType = 2;
    public const int NoAdsType = 3;

    /// <summary>What every bonus needs. Nobody knows how to give a pet.</summary>
    public const string Common = """
        money id rarity icon
          1 1 11
          2 1 12
          3 2 13
        rarity id
          1
          2
          3
        bonus_element_type id tech_title group_on_receive sort
          1 money 1 2
          2 bonus 0 0
          3 no_ads 0 1
          4 pet 0 3

        """;
}
