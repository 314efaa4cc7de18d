using StatisticsModule;

namespace UniversalStatistics;

/// <summary>The frame rate over a stretch of play.</summary>
public sealed class FpsStatisticsArgs : IEventArguments
{
    public int minFps { get; set; }

    public int maxFps { get; set; }

    /// <summary>"full" for a whole interval, "postback" for the end of an earlier run.</summary>
    public string? type { get; set; }

    public float avgFps { get; set; }

    public string GetName() => "fps";

    public Dictionary<string, object?> GetArguments(bool codeName) => new()
    {
        [codeName ? "ip1" : "min_fps"] = minFps,
        [codeName ? "ip2" : "max_fps"] = maxFps,
        [codeName ? "sp1" : "type"] = type,
        [codeName ? "fp1" : "avg_fps"] = avgFps,
    };
}
