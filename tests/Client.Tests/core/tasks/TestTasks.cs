/*
 * Small tasks whose course the tests control: one ends inside its start, two fail in different
 * places, and one waits until End is called. Their ToString returns the given name, so recorded
 * events and reports can be matched to a task.
 */
using ObrelEngine.Infrastructure;

namespace Quarn.Client.Tests.Core;

internal sealed class Ends(string name) : SyncTask
{
    public override void Body()
    {
    }

    public override string ToString() => name;
}

internal sealed class Fails(string name) : SyncTask
{
    /// <summary>
    /// The message carries the name, so that a test can find it in the report's data.
    /// </summary>
    public override void Body() => throw new InvalidOperationException("no " + name);

    public override string ToString() => name;
}

internal sealed class FailsInStart(string name) : AsynchronousTask
{
    public override void Start() => throw new InvalidOperationException();

    public override string ToString() => name;
}

/// <summary>
/// Counts its starts instead of keeping a flag, which reveals a second one. End works without a
/// prior start, and IsFinished lets a queue see that the task is already over.
/// </summary>
internal sealed class Waits(string name) : AsynchronousTask, IFinishableTask, IDisposable
{
    public int Starts { get; private set; }

    public bool Started => Starts > 0;

    public bool Disposed { get; private set; }

    public bool IsFinished => IsCompleted;

    public override void Start() => Starts++;

    public void End() => Complete();

    public void Dispose() => Disposed = true;

    public override string ToString() => name;
}
