/*
 * Registers the settings manager only once the deploy is loaded, because options look up their
 * table rows when they start.
 */
namespace GameSettingsCommon;

public sealed class GameSettingsLoader : IPluginLoader
{
    public void Execute(Context context)
    {
    }

    public void OnDeployLoaded(Context context) => context.shared.Add<GameSettingsManager>();
}
