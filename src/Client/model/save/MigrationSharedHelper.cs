using ObrelEngine;
using ObrelEngine.Utils;
using SharedModel;
using SharedModelBase;

/// <summary>
/// A migration step for the state of players who come from an older deploy. It must change the state with commands only, and be safe to run
/// twice: a downgrade lowers the stored version.
/// </summary>
[CachedType(CachedTypeMode.Normal)]
public interface IMigrationLogic
{
    /// <summary>The deploy version that needs this step, such as "1.3.0".</summary>
    string Version { get; }

    void Migrate(Context context);
}

public static class MigrationSharedHelper
{
    /// <summary>Runs the steps between the deploy that the state was last used with and the current one.</summary>
    public static void TryMigrate(Context context)
    {
        if (context.GetSharedObject<ISharedModelManager>()?.GetNode<SharedUserModelSharedModel>() is not { } user)
            return;
        var steps = AssemblyScannerUtils.CreateInstances<IMigrationLogic>(context.assemblyScanner);
        var deploy = VersionUtil.StringToInt(context.GetSharedObject<VersionModel>().deployVersion);
        var stored = user.LastDeploy;
        if (deploy == stored)
            return;
        foreach (var step in steps)
        {
            var version = VersionUtil.StringToInt(step.Version);
            if (stored < version && version <= deploy)
                step.Migrate(context);
        }

        context.GetSharedObject<ISharedCommandsManager>().Add(new SetVersionsCommand(deploy, deploy));
    }
}

/// <summary>Migrates as soon as the saved state and the deploy are both there.</summary>
public sealed class MigrationsExecuterAddon : ExecutorAddon
{
    public override void OnDeployLoaded(Context context) => MigrationSharedHelper.TryMigrate(context);
}
