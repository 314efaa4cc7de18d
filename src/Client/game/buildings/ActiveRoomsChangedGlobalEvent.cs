namespace QuarnBuildingModule;

/// <summary><see cref="BuildingsManager.ActiveRoomsAmount"/> was set.</summary>
public sealed class ActiveRoomsChangedGlobalEvent : GlobalEvent
{
    public static int ActiveRooms;

    [ResetsStatics]
    private static void ResetStatics() => ActiveRooms = 0;
}
