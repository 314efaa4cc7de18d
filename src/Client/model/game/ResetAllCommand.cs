using SharedModel;

namespace QuarnSharedModule;

/// <summary>Clears the records of all interactive objects and buildings, so that a level begins empty.</summary>
public sealed class ResetAllCommand : SharedCommand<ResetAllCommandController>;

public sealed class ResetAllCommandController : SharedCommandController<ResetAllCommand>
{
    public override void Execute()
    {
        Manager.GetMap<InteractiveObjectSharedModel>().Clear();
        Manager.GetMap<BuildingSharedModel>().Clear();
    }
}
