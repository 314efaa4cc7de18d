using SharedModel;

namespace QuarnSharedModule;

/// <summary>Sets the status of an interactive object of the level. The game code defines what the numbers mean.</summary>
public sealed class SetInteractiveObjectStatusCommand(int id, int status) : SharedCommand<SetInteractiveObjectStatusCommandController>
{
    public int Id = id;
    public int Status = status;
}

public sealed class SetInteractiveObjectStatusCommandController : SharedCommandController<SetInteractiveObjectStatusCommand>
{
    public override void Execute() => Manager.GetMap<InteractiveObjectSharedModel>()
        .GetOrAddNew(
            RecordKey.Of(command.Id),
            key => new InteractiveObjectSharedModel(key) { EntryId = command.Id })
        .Status = command.Status;
}
