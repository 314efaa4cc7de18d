using ObrelEngine.Infrastructure.FileSystem;
using QuarnGameBase;

namespace ObjectsInteractionsModule;

/// <summary>What the items of a level need, looked up once for all of them.</summary>
public sealed class ResourceItemServices(Context context)
{
    public Context Context { get; } = context;

    public FilesManager Files { get; } = context.GetSharedObject<FilesManager>();

    public QuarnMobsManager Mobs { get; } = context.GetSharedObject<QuarnMobsManager>();

    public QuarnMoneyManager Money { get; } = context.GetSharedObject<QuarnMoneyManager>();

    public QuarnPrototypeToSharedBridge Bridge { get; } = context.GetSharedObject<QuarnPrototypeToSharedBridge>();
}
