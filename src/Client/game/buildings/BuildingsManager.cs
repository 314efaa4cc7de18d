/*
 * Keeps one controller for each building component found in the scene, keyed by the name of its
 * scene object, which is also the id of its shared model. LoadAllBuildings replaces the
 * controllers of the level before. Upgrades go through a shared command that addresses the model,
 * not the controller. The model's grade event then reaches HandleValueChanged, which refreshes the
 * controller and plays its rise. A controller must therefore be in the dictionary before a grade
 * change can show on it.
 */
using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using ObrelEngine;
using ObrelEngine.Utils;
using QuarnSharedModule;
using SharedModel;

namespace QuarnBuildingModule;

/// <summary>Owns the buildings of the level, and keeps them at the grades that the player's state has for them.</summary>
public sealed class BuildingsManager : SharedObjectWithDisposeFlagCheck
{
    private ISharedCommandsManager commandsManager_ = null!;
    private ISharedModelManager modelManager_ = null!;

    /// <summary>The buildings, by the names of their objects. Null before the first level.</summary>
    private Dictionary<string, BuildingController>? buildings_;

    public event Action? OnRoomsLoaded;

    public event Action? OnRoomLevelUp;

    public int ActiveRoomsAmount
    {
        get;
        set
        {
            // The static field is set before the event is invoked, so that a handler which reads
            // the count there gets the new one. Assigning an unchanged value raises the event too.
            ActiveRoomsChangedGlobalEvent.ActiveRooms = field = value;
            Context.root.InvokeEventInChildren<ActiveRoomsChangedGlobalEvent>();
        }
    }

    public void LoadAllBuildings()
    {
        DisposeBuildings();
        buildings_ = [];
        var components = new List<BuildingComponent>();
        Scenes.FindAll(components);
        foreach (var component in components)
        {
            var name = component.SceneObject.Name;
            // The name is the key for both controller and model, so two buildings cannot share it.
            // The first one found wins; without this check, Add would throw and end the loading.
            if (buildings_.ContainsKey(name))
            {
                Exc.Report(ExcMap.RUNTIME_WARNING, $"Two buildings are called \"{name}\": the second is left out");
                continue;
            }

            // Only a starting building without a model is raised here, so loading a level again
            // leaves an existing grade alone. As the controller is not in the dictionary yet, a
            // grade event raised during this call is ignored and plays no rise.
            if (component.IsStartingBuilding && modelManager_.GetNode<BuildingSharedModel>(name) is null)
                UpgradeBuilding(name, component.EntryId);
            buildings_.Add(name, CreateController(component));
            // This runs after Add, so that HandleValueChanged can find the controller.
            if (QuarnDeveloperSettings.buildAll)
                UpgradeBuilding(name, component.EntryId);
        }

        OnAllRoomsLoaded();
    }

    public void OnAllRoomsLoaded() => OnRoomsLoaded.SafeInvoke();

    /// <summary>Raises a building by one grade, and returns whether it succeeded.</summary>
    /// <param name="modelId">The name of the building's scene object.</param>
    /// <param name="id">The id of the building's row.</param>
    public bool UpgradeBuilding(string modelId, int id)
    {
        // The outcome is read straight after Add, so this relies on the command having run by
        // then. A refused command raises no event.
        var command = new UpdateBuildingCommand(modelId, id);
        commandsManager_.Add(command);
        if (command.Outcome != CommandOutcome.Done)
            return false;
        context.events.Invoke<BuildingUpgradedGlobalEvent>();
        return true;
    }

    /// <summary>Returns the nearest standing building, measured along the ground, or null.</summary>
    public BuildingController? GetNearestAliveBuildngToPoint(Vector3 center)
    {
        if (buildings_ is null)
            return null;
        BuildingController? nearest = null;
        // Squared distances order buildings just as real ones do, without a root. With 9 and then
        // 4, the second building replaces the first; on a tie the earlier one stays.
        var least = float.MaxValue;
        foreach (var building in buildings_.Values)
        {
            if (!building.IsAlive || !building.IsActive)
                continue;
            var distance = Vector3Utils.GroundDistanceSquared(building.Component.Transform.Position, center);
            if (distance < least)
                (nearest, least) = (building, distance);
        }

        return nearest;
    }

    public bool TryGetRoom(string buildingName, [NotNullWhen(true)] out BuildingController? building)
    {
        // An unknown name gives false without a report. So does any name after the buildings were
        // disposed, since the dictionary is then empty and not null.
        if (buildings_ is not null)
            return buildings_.TryGetValue(buildingName, out building);
        Exc.Report("RuntimeWarning", "Rooms are not initialized yet");
        building = null;
        return false;
    }

    protected override void Initialize()
    {
        modelManager_ = GetSharedObject<ISharedModelManager>();
        commandsManager_ = GetSharedObject<ISharedCommandsManager>();
        Subscribe(context.events.Subscribe<AllQuestCompletedEvent>(DisposeBuildings));
        AddDisposable(new RecordSubscriptions<BuildingSharedModel>(
            modelManager_.GetMap<BuildingSharedModel>(), building => building.GradeChangedEvent.Subscribe(HandleValueChanged)));
    }

    protected override void DisposeIfInitialized() => DisposeBuildings();

    /// <summary>
    /// The order of the cases matters: a complex building that is also marked as a lightning tower
    /// becomes complex, while a ComplexBuildingComponent with IsComplex off falls through to the
    /// other two.
    /// </summary>
    private BuildingController CreateController(BuildingComponent component) => component switch
    {
        ComplexBuildingComponent { IsComplex: true } complex => new ComplexBuildingController(context, complex),
        { IsLightningTower: true } => new LightningTowerController(context, component),
        _ => new TurelController(context, component),
    };

    private void HandleValueChanged(BuildingGradeChangedArgs args)
    {
        // The model can outlive the scene, so a change may concern a building that has no
        // controller here, or whose scene object is already destroyed.
        if (buildings_ is null || !buildings_.TryGetValue(args.sender.Id!, out var building) || !building.Component.Exists())
            return;
        building.UpdateRoom();
        building.PlayRise();
        OnRoomLevelUp.SafeInvoke();
    }

    private void DisposeBuildings()
    {
        if (buildings_ is null)
            return;
        foreach (var building in buildings_.Values)
            building.Dispose();
        // The end of the quests, the next load and the manager's own disposal all lead here.
        // Clearing keeps a later call from disposing the same controllers twice.
        buildings_.Clear();
    }
}
