using ObrelEngine.Infrastructure;

namespace AudioModule;

/// <summary>Ends when all sounds and all music are there, or have failed.</summary>
public sealed class SoundsLoadTask : AsynchronousTask
{
    public override void Start()
    {
        var fork = new ForkHelper(context);
        context.GetSharedObject<AudioManager>().Load(fork);
        fork.Finalize(Complete);
    }
}
