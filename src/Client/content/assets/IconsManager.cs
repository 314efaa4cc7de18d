/*
 * A shared object that adds nothing to its base class.
 */
namespace SpriteAtlasModule;

[Placeholder("icons")]
public sealed class IconsManager : SharedObjectWithDisposeFlagCheck;
