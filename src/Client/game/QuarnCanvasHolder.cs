namespace QuarnGameBase;

[Placeholder("main canvas")]
public sealed class QuarnCanvasHolder : SharedObjectWithDisposeFlagCheck;
