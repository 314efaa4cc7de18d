using System.Collections;

namespace Quarn.Engine;

/// <summary>
/// A coroutine of a component, resumed once a frame. It may yield null, or an <see cref="EngineOperation"/> or a task to wait for its end. It pauses
/// while its object is inactive, and ends with it.
/// </summary>
public sealed class Routine
{
    private readonly IEnumerator steps;
    private int lastFrame;
    private bool isStepping;

    internal Routine(Component owner, IEnumerator steps) => (Owner, this.steps) = (owner, steps);

    public bool IsDone { get; private set; }

    internal Component Owner { get; }

    internal void Step()
    {
        if (!IsDone && lastFrame != Time.FrameCount && Owner.SceneObject.ActiveInHierarchy && !IsWaiting(steps.Current))
            Advance();
    }

    internal void Advance()
    {
        lastFrame = Time.FrameCount;
        isStepping = true;
        try
        {
            if (steps.MoveNext())
                Check(steps.Current);
            else
                IsDone = true;
        }
        catch (Exception exception)
        {
            IsDone = true;
            EngineConsole.Exception(exception, Owner);
        }

        isStepping = false;
        if (IsDone)
            Release();
    }

    internal void Stop()
    {
        if (IsDone)
            return;
        IsDone = true;

        // A routine that stops itself is released when its step returns.
        if (!isStepping)
            Release();
    }

    private static bool IsWaiting(object? current) => current switch
    {
        EngineOperation operation => !operation.IsDone,
        Task task => !task.IsCompleted,
        _ => false,
    };

    private static void Check(object? yielded)
    {
        if (yielded is not (null or EngineOperation or Task))
            throw new InvalidOperationException($"A routine yielded a {yielded.GetType().Name}. It may yield null, an engine operation or a task.");
    }

    private void Release()
    {
        try
        {
            (steps as IDisposable)?.Dispose();
        }
        catch (Exception exception)
        {
            EngineConsole.Exception(exception, Owner);
        }
    }
}
