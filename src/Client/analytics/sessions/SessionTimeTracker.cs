using ObrelEngine.Utils;
using SharedModel;

namespace UniversalStatistics;

/// <summary>Periodically stores the current time as the end of the session, since the process may end without notice.</summary>
public sealed class SessionTimeTracker : SharedObjectWithDisposeFlagCheck
{
    private const float UpdateSeconds = 2;

    private SessionTimeStatisticsSender statisticsSender_ = null!;
    private ISharedCommandsManager sharedCommands_ = null!;

    protected override void Initialize()
    {
        statisticsSender_ = GetSharedObject<SessionTimeStatisticsSender>();
        sharedCommands_ = GetSharedObject<ISharedCommandsManager>();
        AddDisposable(GetSharedObject<EngineTimerManager>().SetTimer(UpdateSeconds, enable: true).SetRepeatable(true).Subscribe(UpdateEnd));
    }

    private void UpdateEnd()
    {
        // Until then the stored end is that of the last run, which the decision needs.
        if (statisticsSender_.StatSentOnStart)
            sharedCommands_.Add(new SetSessionTimeCommand { Finish = TimeUtils.GetCurrentTime(), Silent = true });
    }
}
