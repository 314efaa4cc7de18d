using SpriteAtlasModule;

namespace Shop;

/// <summary>The controller of a shop item's card. It creates one of each <see cref="IShopConstructorComponent"/> that the type table lists.</summary>
public sealed class ShopWidgetConstructor : ObjectWithComponents<ShopWidgetConstructor, IShopConstructorComponent>
{
    public const string TemplateFolder = "Shop/";

    private readonly bool destroyOnDispose_;

    /// <summary>Binds to a card that is already in the scene.</summary>
    public ShopWidgetConstructor(ShopItemsEntry entry, Context context, ShopWidgetHierarchy hierarchy)
    {
        (Entry, Context, Hierarchy) = (entry, context, hierarchy);
        Build(hierarchy);
    }

    /// <summary>Instantiates the card from the item's template, and destroys it on disposal.</summary>
    public ShopWidgetConstructor(ShopItemsEntry entry, Context context, Transform container)
    {
        (Entry, Context) = (entry, context);
        if (Resources.Load<ShopWidgetHierarchy>(TemplateFolder + entry.TemplateName) is not { } template)
        {
            Exc.Report(ExcMap.RUNTIME_ERROR, $"Shop item {entry.Id} template '{entry.TemplateName}' not found", this);
            return;
        }

        Hierarchy = EngineObject.Instantiate(template, container);
        destroyOnDispose_ = true;
        Build(Hierarchy);
    }

    /// <summary>The card; null when the item's template is missing, and then there are no components.</summary>
    public ShopWidgetHierarchy? Hierarchy { get; }

    public ShopItemsEntry Entry { get; }

    public Context Context { get; }

    public override void Dispose()
    {
        base.Dispose();
        if (destroyOnDispose_ && Hierarchy.Exists())
            EngineObject.Destroy(Hierarchy.SceneObject);
    }

    private void Build(ShopWidgetHierarchy hierarchy)
    {
        if (Entry.MainImage.NotNull && hierarchy.image.Exists())
            Context.GetSharedObject<IconsManager>().AssignIconAndResize(Entry.MainImage, hierarchy.image);
        hierarchy.notificationLabel.OrNone()?.Text = Localisation.Get("UI_Shop_New");

        AddAllComponents(Context.assemblyScanner);
        foreach (var component in SortedComponents ?? [])
            component.Start();
    }
}
