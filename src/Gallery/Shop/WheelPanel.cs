/*
 * Builds a half-disc reward wheel by hand and attaches it to a rewarded ad button. A click marks
 * the wheel as stopped, a finished ad calls Pay, and the closing of the ad calls TurnAgain, which
 * sets the wheel up for another round. The reward is reported before the close, so Pay still reads
 * the modifier at which the pointer stopped. A skipped ad closes without Pay and the wheel turns
 * again.
 */
using System.Numerics;
using Ads;
using AdsContent;
using AdsGameLogic;
using MoneySharedLogic;
using SharedModel;

namespace Quarn.Gallery;

/// <summary>A rewarded button with the reward wheel. It pays what its label said when the pointer stopped, and then turns again.</summary>
internal sealed class WheelPanel : DisposableList
{
    private const int WheelRow = 1;
    private const int Coins = QuarnGameContentMoney.Coins;
    /// <summary>
    /// Used both for the wheel's labels and for the payment; the two must agree, or the player gets
    /// another sum than the one shown.
    /// </summary>
    private const int BaseReward = 50;
    private const float Radius = 250;

    /// <summary>The pit's colours from its rim downwards. There are more of them than the row has cells; the spare ones stay hidden.</summary>
    private static readonly Color32[] CellColours = [new(0xFF, 0xC9, 0x3C), new(0xFF, 0x8A, 0x3D), new(0xF0, 0x50, 0x3C), new(0xB5, 0x28, 0x5F), new(0x6A, 0x1D, 0x6B)];

    private readonly Context context;
    private readonly RewardedButton<AdButtonBaseHierarchy> button;
    /// <summary>
    /// True from a click on this button until the next Turn.
    /// </summary>
    private bool isStopped;

    public WheelPanel(InterfacePage page, RectTransform area, Context context)
    {
        this.context = context;
        var wheel = AddWheel(page, InterfacePage.Area("Booster", area, new Vector2(0, -55)));
        var view = page.AdButton("Spin", area, new Vector2(0, -158), new Vector2(520, 116));
        (view.AdBooster, view.Label.Font, view.Label.FontSize) = (wheel, page.Heavy, 48);
        // The view already has its wheel and font when the button takes it.
        button = AddDisposable(new RewardedButton<AdButtonBaseHierarchy>(view, context, Pay, "wheel") { buttonClickCallback = () => isStopped = true });

        var ads = context.GetSharedObject<AdsGameController>();
        Subscribe(() => ads.SubscribeToAdClose(AdUnit.Rewarded, TurnAgain), () => ads.UnsubscribeFromAdClose(AdUnit.Rewarded, TurnAgain));
        Turn();
    }

    /// <param name="centre">The centre of the circle whose upper half is the wheel.</param>
    private static AdBoosterHierarchy AddWheel(InterfacePage page, RectTransform centre)
    {
        // A disc 5 units larger, made first, forms the outline: it shows 5 units around the arc
        // and below the straight edge.
        AddHalfDisc(page, centre, Radius + 5, Palette.Ink, reachBelow: 5);
        var disc = AddHalfDisc(page, centre, Radius, CellColours[0], reachBelow: 0);
        // Cuts the rectangular sector pictures, which are children of the disc, to its round
        // shape.
        disc.SceneObject.AddComponent<Mask>();

        var wheel = centre.SceneObject.AddComponent<AdBoosterHierarchy>();
        (wheel.Object, wheel.CircleRadius) = (centre.SceneObject, (int)(Radius * 0.8f));
        wheel.Cells = [.. CellColours.Select((colour, i) =>
        {
            // The picture is 500 by 250 and lies 125 above the centre, so it covers just the upper
            // half of the disc, and its fill decides which part is seen.
            var sector = InterfacePage.Picture($"Cell {i}", disc, null, new Vector2(0, Radius / 2), ImageKind.Filled, new Vector2(2 * Radius, Radius)).SceneObject;
            var cell = sector.AddComponent<AdBoosterCellHierarchy>();
            (cell.Object, cell.Filler) = (sector, sector.GetComponent<Image>()!);
            (cell.Filler.FillFrom, cell.Filler.Color) = (FillFrom.HalfCircle, colour);
            // Labels belong to the centre and not to the disc, so the mask does not cut them. The
            // two lightest cells get dark text.
            cell.Label = page.Text("", centre, default, 44, i < 2 ? Palette.Ink : InterfaceArt.Paper, isHeavy: true);
            return cell;
        })];

        var pointer = InterfacePage.Area("Pointer", centre);
        // The needle reaches from -156 to 0, so its right end lies on the pointer's origin and a
        // rotation of the pointer swings it around the hub.
        Tinted(InterfacePage.Picture("Needle", pointer, page.Art.Bar, new Vector2(-78, 0), ImageKind.Sliced, new Vector2(156, 14)), Palette.Ink);
        Tinted(InterfacePage.Picture("Hub", centre, page.Art.Disc, default, size: new Vector2(60)), Palette.Ink);
        Tinted(InterfacePage.Picture("Pin", centre, page.Art.Disc, default, size: new Vector2(26)), InterfaceArt.Paper);
        wheel.Pointer = pointer.SceneObject;
        return wheel;
    }

    /// <returns>The whole disc, of which a clip area shows the upper half.</returns>
    private static RectTransform AddHalfDisc(InterfacePage page, RectTransform centre, float radius, Color32 colour, float reachBelow)
    {
        // The middle of the clip area, which reaches from -reachBelow to radius. For 255 and 5
        // that is 125, with a height of 260. The disc is moved down by the same amount, so its
        // centre stays on the given centre.
        float middle = (radius - reachBelow) / 2;
        var half = InterfacePage.Area("Half", centre, new Vector2(0, middle), new Vector2(2 * radius, radius + reachBelow));
        half.SceneObject.AddComponent<ClipArea>();
        return Tinted(InterfacePage.Picture("Disc", half, page.Art.Disc, new Vector2(0, -middle), size: new Vector2(2 * radius)), colour);
    }

    private static RectTransform Tinted(RectTransform picture, Color32 colour)
    {
        picture.SceneObject.GetComponent<Image>()!.Color = colour;
        return picture;
    }

    /// <summary>
    /// With a modifier of 3 it pays 150 coins.
    /// </summary>
    private void Pay() =>
        context.GetSharedObject<ISharedCommandsManager>().Add(new AddMoneyCommand(Coins, BaseReward * button.TryGetBoostModifier(), "gallery"));

    private void TurnAgain()
    {
        // The event comes for every rewarded ad that closes. One opened by another button leaves
        // this wheel as it is.
        if (isStopped)
            Turn();
    }

    private void Turn()
    {
        isStopped = false;
        button.SetupBooster(context.content!.Get<AdBoostersEntry>(WheelRow), new MoneyBatch(Coins, BaseReward));
    }
}
