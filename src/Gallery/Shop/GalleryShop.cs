using System.Numerics;
using Conditions;
using SaveSystem;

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
        context.GetSharedObject<ConditionsTrackersController>().Start();

        AddGround();
        var made = new InterfacePage("GalleryShop", Layout);
        var shop = made.AddSheet("Cards and money");

        // The cards have ad buttons, and the first of those fixes the ad plug-in.
        context.AddDisposable(new ShopCardsPanel(made, shop, context));
        context.AddDisposable(new MoneyPanel(made, shop, context));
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
