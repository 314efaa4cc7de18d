using QuarnBuildingModule;
using QuarnSharedModule;

namespace ObjectsInteractionsModule;

/// <summary>A plot: paying it raises its building by one grade.</summary>
public sealed class BuildingPointInteractiveObject(Context context, int id, InteractiveObjectsTypesEnum type)
    : BasePurchasePointInteractiveObject(context, id, type)
{
    protected override void Purchase()
    {
        SetActive(false);
        foreach (var shown in Hierarchy.ObjectsToActivate)
            shown.OrNone()?.SetActive(true);
        foreach (var hidden in Hierarchy.ObjectsToDeactivate)
            hidden.OrNone()?.SetActive(false);

        // The plots that wait for this one hear of it through the status.
        if (Hierarchy.Building.OrNone() is { } building
            && context_.GetSharedObject<BuildingsManager>().UpgradeBuilding(building.SceneObject.Name, building.EntryId))
            commandsManager_.Add(new SetInteractiveObjectStatusCommand(Id, (int)InteractiveObjectStatus.Completed));

        RemoveInteractiveZones();
        BaseMarkerController?.Release();
        Reset();
    }
}
