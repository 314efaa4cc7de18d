using SharedModel;

namespace UniversalStatistics;

/// <summary>Stores when the session began and ended, in Unix seconds. 0 leaves a time as it is.</summary>
public sealed class SetSessionTimeCommand : SharedCommand<SetSessionTimeController>
{
    public int Start;
    public int Finish;
}

public sealed class SetSessionTimeController : SharedCommandController<SetSessionTimeCommand>
{
    public override void Execute()
    {
        var user = Manager.GetNode<UserSharedModel>();
        if (command.Start != 0)
            user.LastSessionStartTimestmp = command.Start;
        if (command.Finish != 0)
            user.LastSessionEndTimestamp = command.Finish;
    }
}
