using ObrelEngine.Utils;

namespace QuarnStatistics;

/// <summary>The place, after the common senders, for senders of events that only this game has. It has none.</summary>
[Sort(6)]
public sealed class QuarnStatisticsLoader : IPluginLoader
{
    public void Execute(Context context)
    {
    }

    public void OnDeployLoaded(Context context)
    {
    }
}
