using ObrelEngine.Utils;

namespace SaveSystem;

/// <summary>Starts saving, right after the state itself: whoever hears of commands later than the save cannot keep it from them.</summary>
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
