/*
 * Bundles the services that SharedCommandsManager gathers once, so that a controller's Init takes
 * one argument and the controllers it sets up share the same instances.
 */
using ObrelEngine.Infrastructure;

namespace SharedModel;

/// <summary>The services that every command controller uses.</summary>
public sealed class SharedHolder(
    ISharedModelMessagePool pool, ITimeManager timeManager, ISharedModelManager modelManager, Context context)
{
    public readonly ISharedModelMessagePool pool = pool;
    public readonly ITimeManager timeManager = timeManager;
    public readonly ISharedModelManager modelManager = modelManager;
    public readonly Context context = context;
}
