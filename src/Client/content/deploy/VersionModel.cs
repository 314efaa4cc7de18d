namespace ObrelEngine;

[Placeholder("version data")]
public sealed class VersionModel : SharedObjectWithDisposeFlagCheck;
