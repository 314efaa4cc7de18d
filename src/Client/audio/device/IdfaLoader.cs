namespace IDFA;

/// <summary>The plug-in for the advertising identifier, which no platform of this game has to ask for.</summary>
public sealed class IdfaLoader : IPluginLoader
{
    public void Execute(Context context)
    {
    }

    public void OnDeployLoaded(Context context)
    {
    }
}
