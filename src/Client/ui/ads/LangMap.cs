namespace AdsGameLogic;

/// <summary>Keys of the ad buttons' texts.</summary>
public static class LangMap
{
    public const string uiAddBoosterRewardGet = "UI_AddBooster_Reward_Get";
}
