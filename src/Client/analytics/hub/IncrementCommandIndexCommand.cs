using SharedModel;

namespace Statistics;

/// <summary>Counts an event, so that the player's state always holds the number of the next one.</summary>
public sealed class IncrementCommandIndexCommand : SharedCommand<IncrementCommandIndexController>;

public sealed class IncrementCommandIndexController : SharedCommandController<IncrementCommandIndexCommand>
{
    public override void Execute()
    {
        var user = Manager.GetNode<UserSharedModel>();
        user.CommandIndex = NextNumber(user) + 1;
    }

    /// <summary>Events are numbered from 1; a new state holds 0.</summary>
    internal static int NextNumber(UserSharedModel user) => user.CommandIndex == 0 ? 1 : user.CommandIndex;
}
