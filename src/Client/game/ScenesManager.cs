/// <summary>
/// Serves as the shared object through which PlayerBaseModule learns of loaded scenes.
/// </summary>
[Placeholder("level scenes")]
public sealed class ScenesManager : SharedObjectWithDisposeFlagCheck;
