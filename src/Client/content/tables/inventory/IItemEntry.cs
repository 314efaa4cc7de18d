using FxcontentModule;
using GraphicsModelUtils;
using MobsContent;
using ScaleTablesModule;
using SpriteAtlasModule;

namespace Inventory;

/// <summary>The interface of an item's row. Links of this type resolve once the deploy has loaded.</summary>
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
