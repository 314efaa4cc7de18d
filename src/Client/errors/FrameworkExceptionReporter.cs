namespace ExceptionsModule;

[Placeholder("error upload")]
public sealed class FrameworkExceptionReporter : SharedObjectWithDisposeFlagCheck;
