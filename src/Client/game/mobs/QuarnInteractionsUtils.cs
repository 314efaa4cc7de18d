using QuarnGameBase;
using QuarnGameContent;

namespace ObjectsInteractionsModule;

public static class QuarnInteractionsUtils
{
    /// <summary>How far the pit reaches: as far as its rim will lie after its next growth. 0 without a pit.</summary>
    public static float GetInteractionRadius(Context context) =>
        context.GetSharedObject<QuarnPrototypeToSharedBridge>().PlayerQuarn.OrNone() is { } pit
            ? context.content!.Get<QuarnPlayerLevelSettingsEntry>(pit.Level)?.Scale ?? 0
            : 0;
}
