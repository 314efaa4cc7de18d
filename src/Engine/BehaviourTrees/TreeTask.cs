namespace Quarn.Engine;

public enum TreeStatus { Inactive, Failure, Success, Running }

/// <summary>
/// One node of a behaviour tree. Tree files name it by its class, and fill its <see cref="StoredAttribute"/> fields.
/// A field that is a <see cref="SharedVariable"/> always holds one when the task starts.
/// </summary>
public abstract class TreeTask
{
    private TreeRun run = null!;
    private bool isStarted;
    private bool hasThrown;
    private bool isUnfit;

    /// <summary>The scene object of the tree's owner.</summary>
    public SceneObject SceneObject => run.Owner.SceneObject;

    public Transform Transform => run.Owner.Transform;

    protected virtual void OnStart() { }

    /// <summary>Runs in each tick, first in that of <see cref="OnStart"/>, until it returns something other than Running.</summary>
    protected virtual TreeStatus OnUpdate() => TreeStatus.Success;

    /// <summary>Runs once for each start, also when the task is aborted, but not when the tree's owner is destroyed.</summary>
    protected virtual void OnEnd() { }

    /// <summary>Gives the fields their defaults, before the file's values are written. A task that throws here always fails.</summary>
    protected virtual void OnReset() { }

    internal void Join(TreeRun tree)
    {
        run = tree;
        try
        {
            OnReset();
        }
        catch (Exception exception)
        {
            Report(exception);
            isUnfit = true;
        }
    }

    internal TreeStatus Tick()
    {
        // A task may switch its tree off: one before this, or this one as it starts.
        if (run.IsPaused)
            return TreeStatus.Running;
        if (isUnfit)
            return TreeStatus.Failure;
        TreeStatus status;
        try
        {
            if (!isStarted)
            {
                isStarted = true;
                OnStart();
            }

            status = run.IsPaused ? TreeStatus.Running : OnUpdate();
        }
        catch (Exception exception)
        {
            Report(exception);
            status = TreeStatus.Failure;
        }

        if (status == TreeStatus.Running)
            return status;
        End();
        return status == TreeStatus.Success ? status : TreeStatus.Failure;
    }

    internal void End()
    {
        if (!isStarted || !run.Owner.Exists())
            return;
        isStarted = false;
        try
        {
            OnEnd();
        }
        catch (Exception exception)
        {
            Report(exception);
        }
    }

    /// <summary>Logs only the task's first exception: a repeater would raise the same one in each tick.</summary>
    private void Report(Exception exception)
    {
        if (!hasThrown)
            EngineConsole.Exception(exception, run.Owner);
        hasThrown = true;
    }
}
