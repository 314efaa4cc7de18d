namespace ExceptionsModule;

[Placeholder("error reports")]
public sealed class ExceptionsManager : SharedObjectWithDisposeFlagCheck;
