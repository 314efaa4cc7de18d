namespace StatisticsModule;

/// <summary>The parameters of one statistics event.</summary>
public interface IEventArguments
{
    string GetName();

    /// <param name="codeName">Use the collector's column codes as keys, in place of readable names.</param>
    Dictionary<string, object?> GetArguments(bool codeName);
}
