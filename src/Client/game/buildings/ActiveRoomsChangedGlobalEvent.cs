namespace QuarnBuildingModule;

/// <summary>Raised when <see cref="BuildingsManager.ActiveRoomsAmount"/> is set.</summary>
public sealed class ActiveRoomsChangedGlobalEvent : GlobalEvent
{
    public static int ActiveRooms;

    [ResetsStatics]
    private static void ResetStatics() => ActiveRooms = 0;
}
