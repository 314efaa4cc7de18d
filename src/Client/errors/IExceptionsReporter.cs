namespace ExceptionsModule;

public interface IExceptionsReporter : IContextInstance
{
    /// <summary>Whether the report would really be sent.</summary>
    bool Accepts(in ExceptionArgs report) => true;

    /// <param name="callback">Runs in every case, at the latest when the upload has ended.</param>
    void Report(ExceptionArgs report, Action? callback);
}
