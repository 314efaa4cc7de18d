namespace UIActionsBusModule;

[Placeholder("actions bus")]
public sealed class ActionsBusController : SharedObjectWithDisposeFlagCheck;
