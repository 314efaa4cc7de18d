using ObrelEngine.Utils;

namespace QuarnStatistics;

/// <summary>The loader for senders of events that only this game has; it runs after the common senders. There are none at present.</summary>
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
