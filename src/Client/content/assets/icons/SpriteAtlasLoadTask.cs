using ObrelEngine.Infrastructure;

namespace SpriteAtlasModule;

[Placeholder("sprite atlas")]
public sealed class SpriteAtlasLoadTask(int atlasId) : AsynchronousTask, ILoadTask
{
    public override void Start() => context.events.SubscribeNextCall<EngineUpdateEvent>(Complete);

    public override string ToString() => $"Load sprite atlas {atlasId}";
}
