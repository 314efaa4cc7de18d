namespace ExceptionsModule;

[Placeholder("error display")]
public sealed class BasicExceptionsHandler : SharedObjectWithDisposeFlagCheck;
