namespace StatisticsModule;

/// <summary>The parameters of one statistics event.</summary>
public interface IEventArguments
{
    string GetName();

    /// <param name="codeName">Use the collector's column codes as keys, in place of readable names.</param>
    Dictionary<string, object?> GetArguments(bool codeName);
}

/// <summary>Arguments that describe an earlier moment than the one at which they are sent.</summary>
public interface IEventArgumentsTimeStamp
{
    /// <summary>When it happened, in Unix seconds.</summary>
    int timestamp { get; set; }
}
