using QuarnGameBase;
using QuarnGameContent;

namespace ObjectsInteractionsModule;

public static class QuarnInteractionsUtils
{
    /// <summary>Returns the pit's interaction radius: the radius that it will have after its next growth. 0 without a pit.</summary>
    public static float GetInteractionRadius(Context context) =>
        context.GetSharedObject<QuarnPrototypeToSharedBridge>().PlayerQuarn.OrNone() is { } pit
            ? context.content!.Get<QuarnPlayerLevelSettingsEntry>(pit.Level)?.Scale ?? 0
            : 0;
}
