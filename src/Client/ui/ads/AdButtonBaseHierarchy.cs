using UIModule;

namespace AdsGameLogic;

public class AdButtonBaseHierarchy : UILabeledButton
{
    /// <summary>Covers the button while no ad is loaded.</summary>
    [Stored] public Button BlockerButton = null!;
    [Stored] public AdBoosterHierarchy? AdBooster = null;
}

public sealed class TicketsRewardedButtonHierarchy : AdButtonBaseHierarchy
{
    /// <summary>Shown while the price is an ad.</summary>
    [Stored] public SceneObject? adsIcon = null;

    /// <summary>Shown while the price is a ticket.</summary>
    [Stored] public Image? ticketsIcon = null;
}
