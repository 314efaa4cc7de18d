/*
 * Counts the ticks a player stands still and, after a delay, sends the top carried item to the
 * anchor at intervals. Moving clears both counters.
 */
namespace ObjectsInteractionsModule;

/// <summary>Takes what the player carries, item by item, while he stands at it.</summary>
public sealed class TrashBinInteractiveObject(Context context, int id, InteractiveObjectsTypesEnum type)
    : InteractiveObject<ObjectInteractionComponent>(context, id, type)
{
    private const float ThrowSeconds = 0.2f;

    private int timeStanding_;
    private int timeSinceLastRelease_;

    protected override void OnEachTick()
    {
        if (currentInteractor_ is not { IsPlayer: true } player || TypeEntry is null)
            return;
        if (player.IsStanding())
            timeStanding_++;
        else
            Reset();
        // The release counter only runs once the delay is over. With Delay 3 and ProductionTime 2,
        // items go on ticks 4, 6 and 8.
        if (timeStanding_ < TypeEntry.Delay || ++timeSinceLastRelease_ < TypeEntry.ProductionTime)
            return;

        // Restarts even if nothing is carried.
        timeSinceLastRelease_ = 0;
        if (player.MobInteractionsController?.TryGetOnTopItem(out var item) == true)
            item.TrySetAcnhor(new ItemAnchorSettings { Anchor = NPCInteractionAnchor, Time = ThrowSeconds, Callback = item.Release });
    }

    protected override void Reset() => timeStanding_ = timeSinceLastRelease_ = 0;
}
