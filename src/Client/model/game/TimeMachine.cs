using ObrelEngine.Utils;
using SharedModel;

namespace ObrelEngine.Infrastructure;

/// <summary>Shifts the game's time for testers. Does nothing in release builds.</summary>
public sealed class TimeMachineCommand : SharedCommand<TimeMachineCommandController>
{
    /// <summary>In seconds.</summary>
    public int offset;
}

public sealed class TimeMachineCommandController : SharedCommandController<TimeMachineCommand>
{
    public override void Execute()
    {
        if (CompileConstants.RELEASE)
            return;
        var time = Manager.GetNode<TimeSharedModel>();
        time.TimeOffset += command.offset;
        if (TimeManager is TimeManagerWithOffset clock)
            clock.SetTimeOffset(time.TimeOffset);
    }
}

public static class TimeMachineDebug
{
    /// <summary>Moves the game's time forward, or backward with negative numbers.</summary>
    [DebugMethod]
    public static void Go(int days, int hours, int minutes, int seconds)
    {
        var offset = (int)new TimeSpan(days, hours, minutes, seconds).TotalSeconds;
        if (Context.root.TryFindServiceDebug<ISharedCommandsManager>(out var commands))
            commands.Add(new TimeMachineCommand { offset = offset });
    }
}

/// <summary>Sets the clock's time offset when a new player is created.</summary>
public sealed class TimeMachineActivator : ISharedLogicCreateUserController
{
    public void Create(Context context, ISharedModelManager modelManager) =>
        context.GetSharedObject<TimeManagerWithOffset>().SetTimeOffset(modelManager.GetNode<TimeSharedModel>().TimeOffset);
}
