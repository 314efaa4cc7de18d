using System.Numerics;
using Ads;
using AdsGameLogic;
using Conditions;
using SaveSystem;
using UniversalGameStatistics;

namespace Quarn.Gallery;

/// <summary>
/// What the shop and the ad buttons can do beyond the shipped game. The first panel takes one half of the screen, and up to four
/// more share the other half. All of it can be clicked, and works on the player's save.
/// </summary>
public sealed class GalleryShop : GameGallery
{
    private static readonly PageLayout Layout = new(new Vector2(1350, 2400), new Vector2(2600, 1462), CellOf);

    private InterfacePage? page;

    public override bool IsReady => page != null;

    protected override async void Build(Context context)
    {
        await context.GetSharedObject<SaveSystemController>().Load();
        if (context.disposed)
            return;
        ConditionsPanel.AddRows(context.content!);
        context.GetSharedObject<ConditionsTrackersController>().Start();

        AddGround();
        var made = new InterfacePage("GalleryShop", Layout);
        var shop = made.AddSheet("Cards and money");

        // In this order, and before the first ad button: the controller chooses its plug-in once, and the sender its controller.
        var ads = context.shared.AddAlias<GalleryAdPlugin, IAdPluginController>();
        ads.Page = made;
        context.shared.Add<AdsGameController>();
        context.shared.Add<AdsStatisticsSender>();

        context.AddDisposable(new ShopCardsPanel(made, shop, context));
        context.AddDisposable(new MoneyPanel(made, shop, context));
        context.AddDisposable(new AdsPanel(made, made.AddSheet("Ads"), context, ads));
        context.AddDisposable(new WheelPanel(made, made.AddSheet("Wheel"), context));
        LinksPanel.Fill(made, made.AddSheet("Links"), context);
        context.AddDisposable(new ConditionsPanel(made, made.AddSheet("Conditions"), context));
        page = made;
    }

    protected override void Update() => page?.Arrange();

    private static Rect CellOf(int index, bool isWide)
    {
        if (index == 0)
            return isWide ? new Rect(0, 0, 0.5f, 1) : new Rect(0, 0.5f, 1, 0.5f);
        var (column, row) = ((index - 1) % 2, 1 - (index - 1) / 2);
        return isWide ? new Rect(0.5f + column * 0.25f, row * 0.5f, 0.25f, 0.5f) : new Rect(column * 0.5f, row * 0.25f, 0.5f, 0.25f);
    }
}
