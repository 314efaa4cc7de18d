using ObrelEngine.Utils;
using SharedModel;

namespace Statistics;

/// <summary>Gives the player a new device id, so that a tester's events look like those of a new installation.</summary>
public sealed class SetDidCommand : SharedCommand<SetDidController>;

public sealed class SetDidController : SharedCommandController<SetDidCommand>
{
    [DebugMethod]
    public static void UpdateDid()
    {
        if (Context.root.TryFindContext("Permanent", out var permanent))
            permanent.GetSharedObject<ISharedCommandsManager>().Add(new SetDidCommand());
    }

    public override void Execute() =>
        Manager.GetNode<UserSharedModel>().OverridenDid = $"{RandomSource.Global.Next(100)}_{TimeUtils.GetCurrentTime()}";
}
