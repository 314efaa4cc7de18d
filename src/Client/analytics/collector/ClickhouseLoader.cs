/*
 * Adds ClickhouseManager to the context's shared objects in OnDeployLoaded; Execute does nothing.
 */
using ObrelEngine.Utils;

namespace Clickhouse;

[Sort(3)]
public sealed class ClickhouseLoader : IPluginLoader
{
    public void Execute(Context context)
    {
    }

    public void OnDeployLoaded(Context context) => context.shared.Add<ClickhouseManager>();
}
