using System.Runtime.CompilerServices;

namespace Quarn.Game.Tests;

/// <summary>Somebody may have filled in the shipped addresses. The tests play without them, and never reach a server of another machine.</summary>
internal static class LocalServersOnly
{
    [ModuleInitializer]
    internal static void Apply()
    {
        ProjectConfigs.Loaded = () =>
        {
            if (ProjectConfigs.Get<ServerConfig>() is { } shipped)
                shipped.Configs = shipped.Configs.ConvertAll(data => new ServerConfigData { Server = data.Server });
        };

        // Games in processes of their own have these addresses, but the proxy to them does not exist.
        Environment.SetEnvironmentVariable("http_proxy", "http://127.0.0.1:9");
        Environment.SetEnvironmentVariable("https_proxy", "http://127.0.0.1:9");
        Environment.SetEnvironmentVariable("no_proxy", "127.0.0.1");
    }
}
