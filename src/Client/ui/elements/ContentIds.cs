/*
 * Names rows of content and templates as constants, so that code can refer to them without a
 * literal. String ids serve as keys, such as those by which UIManager finds elements, while HUD
 * states and windows have numbers. The values must equal those in the content data; changing a
 * constant here does not rename the row. Being const, they can stand in attributes, as condition
 * keys do on the trackers, and are copied into the code that uses them when it is compiled.
 */
namespace UIModule
{
    /// <summary>The ids of UI element rows that the code refers to.</summary>
    public static class UiUiElement
    {
        public const string CommonButton = "COMMON_BUTTON";
        public const string DarkBackground = "DARK_BACKGROUND";
        public const string FlyingIcons = "FLYING_ICONS";
        public const string GameOptionsWindow = "GAME_OPTIONS_WINDOW";
        public const string HeaderMoney = "HEADER_MONEY";
        public const string SettingsButton = "SETTINGS_BUTTON";
    }

    public static class UITemplateHolders
    {
        public const string _UIModileTemplatesHolder = "_UIModileTemplatesHolder";
    }

    public static class UITemplateNames
    {
        public const string FlyingIcon = "FlyingIcon";
    }
}

namespace QuarnGameUI
{
    /// <summary>The ids of the rows of the game's own UI elements.</summary>
    public static class QuarnGameUiUiElement
    {
        public const string CoinsWidget = "coins_widget";
        public const string DefenceStageTimeLeftPanel = "defence_stage_time_left_panel";
        public const string DefenceStateUi = "defence_state_ui";
        public const string GameOptions = "game_options";
        public const string MessagePanel = "message_panel";
        public const string PlayerBaseHealthBar = "player_base_health_bar";
        public const string QuestPanel = "quest_panel";
        public const string ResourcesProgressBar = "resources_progress_bar";
        /// <summary>
        /// UIManager compares ids with regard to case, so this is another id than
        /// UiUiElement.SettingsButton.
        /// </summary>
        public const string SettingsButton = "settings_button";
    }

    /// <summary>
    /// An id goes through UIManager.UpdateHud to LayerUtility, which takes 0 or less as no request,
    /// so each id must be above 0.
    /// </summary>
    public static class QuarnGameUiHudState
    {
        public const int Idle = 35;
        public const int BuildingPhase = 43;
        public const int DefencePhase = 44;
        public const int WinDefeat = 45;
        public const int StartCoreGameplay = 47;
        /// <summary>
        /// The id of a HUD state, unlike ShopConstructorUiElement.Shop, which is the key of an
        /// element.
        /// </summary>
        public const int Shop = 48;
    }

    public static class QuarnGameUiWindows
    {
        public const int StartWindow = 15;
        public const int QuarnSettings = 28;
        public const int WinDefeatWindow = 29;
    }
}

namespace ShopConstructor
{
    public static class ShopConstructorUiElement
    {
        public const string Shop = "SHOP";
        public const string InappButton = "INAPP_BUTTON";
        public const string PurchaseComplete = "PURCHASE_COMPLETE";
    }

    /// <summary>Keys of the rows of "condition_types" that concern purchases.</summary>
    public static class ShopConstructorConditionTypes
    {
        public const string OfferBought = "offrbght";
        public const string shop_item_purchase_count = "shpitmprchcnt";
        public const string SubscriptionActive = "subscactv";
    }
}

namespace SocialNetworks
{
    public static class SocialNetworksUiElement
    {
        public const string SocialNetworkLink = "SOCIAL_NETWORK_LINK";
    }
}

namespace ConditionsSharedLogic
{
    /// <summary>Keys of the rows of "condition_types" that are measured from the player's state.</summary>
    public static class ConditionsLogicConditionTypes
    {
        public const string ABActive = "ab";
        /// <summary>
        /// Ties DaysLeftFromOfferActivationStatusTracker to its condition type through the Id
        /// attribute.
        /// </summary>
        public const string DaysLeftFromOfferActivation = "dslftfrmoffractvcn";
        public const string HaveDiscountStatus = "hvdscntstts";
        public const string HaveMoneyAbsolute = "hvmnabs";
    }
}
