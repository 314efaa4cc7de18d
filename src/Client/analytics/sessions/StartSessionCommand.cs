using SharedModel;

namespace Statistics;

/// <summary>Stores the client's version, and begins a new session unless the last one continues.</summary>
public sealed class StartSessionCommand(string? clientVersion) : SharedCommand<StartSessionController>
{
    public string? clientVersion = clientVersion;
}

public sealed class StartSessionController : SharedCommandController<StartSessionCommand>
{
    /// <summary>Seconds that the player may be away without ending the session.</summary>
    public const int AllowedOfflineInterval = 300;

    public override void Execute()
    {
        var user = Manager.GetNode<UserSharedModel>();
        var now = TimeUtils.GetCurrentTime();
        user.ClientVersion = command.clientVersion;
        if (user.RegistrationTimestamp == 0)
            user.RegistrationTimestamp = now;
        if (!HasSessionEnded(user, now))
            return;
        user.LastSessionStartTimestmp = now;
        user.SessionIndex++;
    }

    internal static bool HasSessionEnded(UserSharedModel user, int now) => now - user.LastSessionEndTimestamp > AllowedOfflineInterval;
}
