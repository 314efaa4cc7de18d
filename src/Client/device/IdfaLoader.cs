namespace IDFA;

/// <summary>The loader for the advertising identifier (IDFA). It does nothing: no platform of this game has to request it.</summary>
public sealed class IdfaLoader : IPluginLoader
{
    public void Execute(Context context)
    {
    }

    public void OnDeployLoaded(Context context)
    {
    }
}
