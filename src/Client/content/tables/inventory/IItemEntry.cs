using FxcontentModule;
using GraphicsModelUtils;
using MobsContent;
using ScaleTablesModule;
using SpriteAtlasModule;

namespace Inventory;

/// <summary>An item as its users see it. Links typed by it work from the loaded deploy on.</summary>
public interface IItemEntry : IMobItem, IContentItem, IEnumerable<ItemEntry>
{
    string? Title { get; }

    int Id { get; }

    ContentLink<SpritesEntry> Icon { get; set; }

    ContentLink<AnimationsEntry> Animation { get; }

    ContentLink<ItemEntry> ConnectedItem { get; }

    ContentLinksGeneric<EffectsEntry> Fx { get; }

    ContentLinksGeneric<ItemConnectedItemListEntry> ConnectedItemList { get; set; }

    IEnumerable<ItemEntry> GetConnectedItems(ConnectItemArgs args);

    ContentLink<ItemTypesEntry> ItemType { get; }

    ContentLink<ItemModelEntry> ModelId { get; }

    ContentLink<SlotsEntry> Slot { get; }

    ContentLinks<ItemStatsEntry, ItemEntry> Stats { get; }

    ContentLink<ScaleTableEntry> UpgradeTable { get; set; }

    bool HasPvpStats { get; }
}
