namespace ObrelEngine.Infrastructure.FileSystem;

[Placeholder("list of shipped files")]
public sealed class AssetsModelStartTask : AsynchronousTask
{
    public override void Start() => Complete();
}
