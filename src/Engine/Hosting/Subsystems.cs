/*
 * Fills FrameLoop with the engine's steps. EngineSession calls Start last in its constructor,
 * after input, resources, scenes and audio have been started. Start only registers the steps; they
 * run later, when the session runs a frame.
 */
namespace Quarn.Engine;

/// <summary>Hooks the engine's subsystems into the frame when a host starts. Within a stage, the order here is the order of the steps.</summary>
internal static class Subsystems
{
    public static void Start()
    {
        FrameLoop.Add(FrameStage.Input, Input.Update);
        FrameLoop.Add(FrameStage.Input, GuiPass.FollowPointer);
        // The lambda reads the delta time anew in each frame; unscaled, so Time.Scale does not
        // affect when preferences are saved.
        FrameLoop.Add(FrameStage.Clock, static () => Preferences.SaveWhenRested(Time.UnscaledDeltaTime));
        // This stage also runs outside frames: EngineSession.FinishSaving repeats it while the
        // game ends, until no save is unwritten.
        FrameLoop.Add(FrameStage.Delivery, Background.Deliver);
        FrameLoop.Add(FrameStage.Delivery, SceneQueue.Run);
        FrameLoop.Add(FrameStage.Start, Callbacks.RunStarts);
        FrameLoop.Add(FrameStage.Pointer, PointerEvents.Run);
        FrameLoop.Add(FrameStage.FixedUpdate, Callbacks.RunFixedUpdates);
        FrameLoop.Add(FrameStage.Physics, Physics.Step);
        FrameLoop.Add(FrameStage.Triggers, Physics.RunTriggers);
        FrameLoop.Add(FrameStage.Agents, NavigationStage.Run);
        FrameLoop.Add(FrameStage.Update, Callbacks.RunUpdates);
        FrameLoop.Add(FrameStage.Routines, Routines.Run);
        FrameLoop.Add(FrameStage.Tweens, RunningTweens.Step);
        FrameLoop.Add(FrameStage.Animators, Animator.RunAll);
        FrameLoop.Add(FrameStage.LateUpdate, Callbacks.RunLateUpdates);
        FrameLoop.Add(FrameStage.Layout, Constraint.ApplyAll);
        FrameLoop.Add(FrameStage.Layout, ParticleSystem.RunAll);
        FrameLoop.Add(FrameStage.Layout, InterfaceLayout.Run);
        // Has to come before the painters: it clears the frame and sets IsDrawing, which
        // Graphics.End has turned off after the previous frame.
        FrameLoop.Add(FrameStage.Draw, Graphics.Begin);
        FrameLoop.Add(FrameStage.Draw, PicturePainter.PaintFrame);
        FrameLoop.Add(FrameStage.Gui, GuiPass.Run);
        FrameLoop.Add(FrameStage.Destruction, Destruction.Run);
        FrameLoop.Add(FrameStage.Destruction, AudioOutput.EndFrame);
        FrameLoop.Add(FrameStage.Destruction, Preferences.SaveIfDue);
    }
}
