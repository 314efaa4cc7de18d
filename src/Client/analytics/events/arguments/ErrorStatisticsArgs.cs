using StatisticsModule;

namespace UniversalStatistics;

/// <summary>An error report.</summary>
public sealed class ErrorStatisticsArgs : IEventArguments
{
    /// <summary>The title of the report.</summary>
    public string? errorId { get; set; }

    public string GetName() => "error";

    public Dictionary<string, object?> GetArguments(bool codeName) => new()
    {
        [codeName ? "sp3" : "error_id"] = errorId,
    };
}
