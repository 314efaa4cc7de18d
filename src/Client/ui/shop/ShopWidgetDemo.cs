using UIModule;

namespace Shop;

/// <summary>
/// Shows the card of shop item 1 without the game, in the scene of the same name. It runs the real start-up and takes the place of the levels.
/// The save is not loaded, so what is bought here is not kept.
/// </summary>
public sealed class ShopWidgetDemo : Component
{
    private const int ShopItemId = 1;

    protected override void Start() =>
        Scenes.Load("Awake", SceneLoadMode.Additive).Completed += _ => Scenes.FindFirst<Executor>()!.InPlaceOfLevels = ShowWidget;

    private static void ShowWidget(Context context)
    {
        LoadingStatusChangedEvent.IsLoading = false;
        context.InvokeEventInParents<LoadingStatusChangedEvent>();
        var container = Scenes.FindFirst<MainCanvas>()!.GetParent(WidgetLayer.MiddleWindow);
        context.AddDisposable(new ShopWidgetConstructor(context.content!.Get<ShopItemsEntry>(ShopItemId)!, context, container));
    }
}
