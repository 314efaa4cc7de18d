namespace ExceptionsModule;

public interface IExceptionsReporter : IContextInstance;

[Placeholder("error upload")]
public sealed class ExceptionsReporter : SharedObjectWithDisposeFlagCheck, IExceptionsReporter;
