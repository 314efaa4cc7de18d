/*
 * Holds the widget references that the start, options and result windows reach through hierarchy_.
 * A field with null! is required, and the windows use it unchecked. A nullable field is optional,
 * and the options window tests it with Exists or OrNone first, so making a required field optional
 * means adding such a test wherever it is used.
 */
using UIModule;

namespace QuarnGameUI;

public sealed class UIStartWindowHierarchy : UIBaseHierarchy
{
    [Stored] public UILabeledButton Play = null!;
    [Stored] public UILabeledButton Shop = null!;
}

public sealed class UIGameOptionsWindowHierarchy : UIBaseHierarchy
{
    [Stored] public Label title = null!;
    [Stored] public UILabeledButton privacyPolicyButton = null!;
    /// <summary>
    /// Even where the layout has it, the options window shows it in iOS builds only.
    /// </summary>
    [Stored] public UILabeledButton? restorePurchasesButton = null;
    [Stored] public UILabeledButton? backButton = null;
    [Stored] public CloseButtonHierarchy closeButton = null!;
    [Stored] public Label version = null!;
    [Stored] public ToggledButtonsGameSettingHierarchy? vibrationToggle = null;
    [Stored] public ToggledButtonsGameSettingHierarchy? soundToggle = null;
    [Stored] public ToggledButtonsGameSettingHierarchy? musicToggle = null;
    [Stored] public ToggledButtonsGameSettingHierarchy? soundOnlyToggle = null;
    [Stored] public UILanguageSelectionDropdownHierarchy? languages = null;
}

public sealed class WinDefeatWindowHierarchy : UIBaseHierarchy
{
    [Stored] public Label HeaderLabel = null!;
    /// <summary>
    /// The window picks one of these two for the header; with both left white, a win and a defeat
    /// differ only in their text.
    /// </summary>
    [Stored] public Color WinColor = Color.White;
    [Stored] public Color DefeatColor = Color.White;
    [Stored] public Label RewardLabel = null!;

    /// <summary>The reward counter. The coins fly off from its pivot.</summary>
    [Stored] public ResourceWidgetHierarchy RewardWidget = null!;
    [Stored] public UILabeledButton NextButton = null!;
}
