using SharedModel;

namespace QuarnSharedModule;

/// <summary>Raises a building's grade by one. The first time builds it.</summary>
public sealed class UpdateBuildingCommand(string modelId, int entryId) : SharedCommand<UpdateBuildingCommandController>
{
    /// <summary>The name of the building's object in the level's scene.</summary>
    public string ModelId = modelId;
    public int EntryId = entryId;
}

public sealed class UpdateBuildingCommandController : SharedCommandController<UpdateBuildingCommand>
{
    private BuildingSharedModel buildingModel_ = null!;

    public override bool Validate(out ExceptionArgs exception)
    {
        buildingModel_ = Manager.GetMap<BuildingSharedModel>()
            .GetOrAddNew(command.ModelId, key => new BuildingSharedModel(key) { EntryId = command.EntryId });
        return base.Validate(out exception);
    }

    public override void Execute() => buildingModel_.Grade++;
}
