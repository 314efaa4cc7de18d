namespace ObrelEngine;

[Placeholder("online checker")]
public sealed class OnlineChecker : SharedObjectWithDisposeFlagCheck;
