using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using SharedModel;

namespace AbTestsSharedModule;

/// <summary>Shows the player's A/B test on the version label. Before one is assigned, it shows the developer override.</summary>
public sealed class AbTestVersionInfoProvider : ICurrentVersionInfoProvider
{
    public string Color => "#AA0000";

    public int Sort => 0;

    public bool GetInfo([NotNullWhen(true)] out string? info)
    {
        info = Context.root.TryFindServiceDebug<ISharedModelManager>(out var manager)
            && manager.GetNode<AbTestSharedModel>() is { Initialized: true } player
                ? player.AbTestId.ToString(CultureInfo.InvariantCulture)
                : AbTestsDeveloperSettings.forceAbTest is { } forced ? "ab:" + (forced ? "?" : "0") : null;
        return info is not null;
    }
}
