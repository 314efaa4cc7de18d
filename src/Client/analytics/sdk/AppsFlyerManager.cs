using ObrelEngine;
using ObrelEngine.Utils;
using Statistics;

namespace AppsFlyerPlugin;

/// <summary>Starts the attribution SDK, in a build that has both the SDK and its settings.</summary>
public sealed class AppsFlyerManager : ContextInstance
{
    public bool Inited { get; private set; }

    protected override void OnInit()
    {
        // Guarded: an SDK that fails must not keep the game from starting.
        if (OutsideSdks.Attribution is { } sdk && ProjectConfigs.Get<AppsFlyerSettingsSO>() is { } settings)
            ActionExtensions.SafeInvoke(StartTracking, sdk, settings);
    }

    private void StartTracking(IAttributionSdk sdk, AppsFlyerSettingsSO settings)
    {
        if (!CompileConstants.RELEASE)
            sdk.EnableDebugMode();
        sdk.SetCustomerUserId(Device.UniqueId);
        var appId = CompileConstants.RELEASE ? settings.IosReleaseAppId : settings.IosTestAppId;
        sdk.Initialize(settings.AppKey, CompileConstants.ANDROID ? null : appId);
        sdk.Start();
        Inited = true;
    }
}

[Sort(3)]
public sealed class AppsflyerLoader : IPluginLoader
{
    public void Execute(Context context) => context.shared.Add<AppsFlyerManager>();

    public void OnDeployLoaded(Context context) => context.shared.Add<AppsFlyerStatistics>();
}
