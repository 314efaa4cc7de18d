/*
 * Declares two global events; the upgrade event's details are static, so one set of values serves
 * all instances.
 */
namespace ObjectsInteractionsModule;

public sealed class ObjectInteractionEvent : GlobalEvent;

public sealed class UpgradeObjectGlobalEvent : GlobalEvent
{
    public static string? Type;
    public static string? Id;
    public static string? Grade;
    public static int StarsAdded;

    [ResetsStatics]
    private static void ResetStatics() => (Type, Id, Grade, StarsAdded) = (null, null, null, 0);
}
