using ObrelEngine.Infrastructure;

namespace AudioModule;

[Placeholder("sounds")]
public sealed class SoundsLoadTask : AsynchronousTask
{
    public override void Start() => context.events.SubscribeNextCall<EngineUpdateEvent>(Complete);
}
