using ObrelEngine.Utils;

namespace SaveSystem;

/// <summary>
/// Starts the save services right after the state itself. They subscribe to commands first, so a later subscriber that throws cannot hide a
/// command from the save.
/// </summary>
[Sort(20)]
public sealed class SaveSystemModuleController : ExecutorAddon
{
    public override void Execute(Context context)
    {
        context.shared.Add<SaveSystemController>();
        context.shared.Add<AutoSaveSystemEventsHandler>();
        context.shared.Add<AutoSaveSystemTimer>();
        MigrationSharedHelper.TryMigrate(context);
    }
}
