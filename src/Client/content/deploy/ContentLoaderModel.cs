using ObrelEngine.Infrastructure;

namespace ObrelEngine;

[Placeholder("deploy loading")]
public sealed class ContentLoaderModel : SharedObjectWithDisposeFlagCheck
{
    /// <summary>Appends the steps that load the deploy; the last one raises <see cref="DeployLoaded"/>.</summary>
    public void Load(TaskQueue queue)
    {
        queue.Add(new WaitLoadFramesTask(1));
        queue.Add(() => context.events.Invoke<DeployLoaded>());
    }
}
