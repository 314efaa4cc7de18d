/*
 * Carries display values from a view controller to a screen: the generic base sets rarity, sound
 * and a count of 1, and OnGetViewData can change them.
 */
using AudioModule;
using GraphicsModelUtils;
using SpriteAtlasModule;

namespace Bonuses;

/// <summary>All that a screen needs to show an item.</summary>
public class ItemViewData
{
    public int id;
    public string? title;
    public RarityEntry? rarity;
    public int count;
    public ContentLink<SpritesEntry> icon;
    public string? prefix;
    public ContentLink<ItemModelEntry> graphics;
    public bool bigView;
    public ContentLink<SoundGroupsEntry> sound;

    public string countString => $"{prefix}{count}";
}
