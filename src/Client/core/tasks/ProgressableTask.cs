namespace ObrelEngine.Infrastructure;

/// <summary>An asynchronous task that also reports its progress.</summary>
public abstract class ProgressableTask : AsynchronousTask, IProgressable
{
    public event Action<float>? Progressed;

    public float Progress { get; private set; }

    public virtual string? Name => null;

    /// <summary>Always 1; writing changes nothing.</summary>
    public override float Weight
    {
        get => 1;
        set { }
    }

    protected void ReportProgress(float progress)
    {
        Progress = progress;
        Progressed.SafeInvoke(progress);
    }
}
