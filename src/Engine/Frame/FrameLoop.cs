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
    public static void Add(FrameStage stage, Action step) => throw new NotImplementedException();
}
