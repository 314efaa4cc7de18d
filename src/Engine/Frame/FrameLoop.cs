namespace Quarn.Engine;

/// <summary>The stages of a frame, in their order. FixedUpdate, Physics and Triggers repeat 0 to 6 times.</summary>
public enum FrameStage
{
    Input, Clock, Delivery, Start, Pointer, FixedUpdate, Physics, Triggers, Agents, Update, Routines, Tweens,
    Animators, LateUpdate, Layout, Draw, Gui, Destruction,
}

/// <summary>Runs the stages. Engine subsystems hook in here; game code uses component callbacks.</summary>
public static class FrameLoop
{
    private static readonly List<Action>[] Stages = Enum.GetValues<FrameStage>().Select(_ => new List<Action>()).ToArray();

    /// <summary>Adds a step that lasts until the host ends. Steps of one stage run in the order in which they were added.</summary>
    public static void Add(FrameStage stage, Action step) => Stages[(int)stage].Add(step);

    /// <summary>Runs one frame. A minimised game is paused: it only reads input, to learn when it is restored, and runs the Delivery stage.</summary>
    internal static void RunFrame(float seconds)
    {
        Run(FrameStage.Input);
        if (Application.IsMinimised)
        {
            Deliver();
            return;
        }

        Time.BeginFrame(seconds);
        Run(FrameStage.Clock);
        Deliver();
        Run(FrameStage.Start);
        Run(FrameStage.Pointer);
        for (int steps = Time.TakeFixedSteps(); steps > 0; steps--)
        {
            Run(FrameStage.FixedUpdate);
            Run(FrameStage.Physics);
            Run(FrameStage.Triggers);
        }

        for (FrameStage stage = FrameStage.Agents; stage <= FrameStage.Destruction; stage++)
            Run(stage);
    }

    internal static void Deliver()
    {
        Run(FrameStage.Delivery);

        // Last, so that whoever awaited something that has just ended goes on in the same frame.
        MainThread.RunPosted();
    }

    private static void Run(FrameStage stage)
    {
        foreach (Action step in Stages[(int)stage])
        {
            try
            {
                step();
            }
            catch (Exception exception) when (exception is not GraphicsException)
            {
                EngineConsole.Exception(exception);
            }
        }
    }

    [ResetsStatics]
    private static void ResetStatics()
    {
        foreach (List<Action> steps in Stages)
            steps.Clear();
    }
}
