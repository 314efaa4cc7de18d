using ObrelEngine.Infrastructure;

namespace AudioModule;

/// <summary>Loads all sounds and music. Completes when each has loaded or failed.</summary>
public sealed class SoundsLoadTask : AsynchronousTask
{
    public override void Start()
    {
        var fork = new ForkHelper(context);
        context.GetSharedObject<AudioManager>().Load(fork);
        fork.Finalize(Complete);
    }
}
