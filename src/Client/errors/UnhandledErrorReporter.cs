namespace ExceptionsModule;

[Placeholder("error upload")]
public sealed class UnhandledErrorReporter : SharedObjectWithDisposeFlagCheck;
