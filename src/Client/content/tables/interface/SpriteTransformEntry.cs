namespace UimoduleContent;

public partial class SpriteTransformEntry : ISpriteRectEntry;
