/*
 * Fills a level with swallowable items and keeps their controllers until it is disposed. Load
 * first adopts the items found in the scene, then scatters each spawn row over its area, with one
 * pool per row. Both share the record of occupied ground, which grows with each item placed.
 * FlyCopy later borrows from the same pools for items that are only for show.
 */
using System.Numerics;
using QuarnBuildingModule;
using QuarnGameContent;
using Zeltrove;

namespace ObjectsInteractionsModule;

/// <summary>Owns all swallowable items of one level: those placed in its scene, those that its spawn rows scatter, and the flying copies.</summary>
internal sealed class LevelItems(Context context, QuarnSettingsEntry? settings) : IDisposable
{
    private const int DeveloperAmountFactor = 5;

    private readonly ResourceItemServices services_ = new(context);
    private readonly FreePlaces places_ = new(settings?.BaseAdditionalRadius ?? 0, RandomSource.Global);
    private readonly List<ResourceItemController> controllers_ = [];

    /// <summary>The item pools, by the id of the spawn row.</summary>
    private readonly Dictionary<int, ObjectPool<ResourceItemController>> itemsPools_ = [];

    /// <summary>The scattered items, swallowed or not.</summary>
    public List<ResourceItemController> Spawned { get; } = [];

    /// <summary>The items that are placed in the scene.</summary>
    public List<ResourceItemController> Neutral { get; } = [];

    public void Load(QuarnSceneHierarchy scene, QuarnLevelsEntry level)
    {
        // The scene's items and the excluded objects must be recorded before the first row is
        // scattered, or new items could land inside them.
        AdoptSceneItems();
        foreach (var excluded in scene.ExcludedObjects)
            if (excluded.Exists())
                places_.Exclude(excluded.Bounds);
        foreach (var row in level.ResourcesToSpawn)
            Scatter(row, scene.ResourceSpawnAreaPoints);
    }

    /// <summary>Animates a copy of the row's resource from one point to another. The copy has no value.</summary>
    public void FlyCopy(int rowId, Vector3 from, Vector3 to)
    {
        // Only rows that Scatter accepted have a pool; for others nothing flies.
        if (!itemsPools_.TryGetValue(rowId, out var pool))
            return;
        var copy = pool.Get();
        // A copy without an entry is initialised first and flies from the callback. One that has
        // an entry flies at once.
        if (copy.Entry is null)
            copy.Init(context.content!.Get<ResourcesToSpawnEntry>(rowId)!.Resource.Entry!, Fly);
        else
            Fly();

        void Fly()
        {
            copy.TrySetPosition(new ItemAnchorSettings { StartPosition = from });
            // The copy releases itself through the callback of its own flight.
            copy.TrySetAcnhor(new ItemAnchorSettings { Position = to, MoneyAnimationType = MoneyAnimationType.Release, Callback = copy.Release });
        }
    }

    public void Dispose()
    {
        foreach (var controller in controllers_)
            controller.Dispose();
        controllers_.Clear();
    }

    private void AdoptSceneItems()
    {
        var items = new List<ResourceItem>();
        Scenes.FindAll(items);
        foreach (var item in items)
        {
            // Done before the lookup, so an item whose resource has no row still keeps its ground
            // occupied.
            places_.Exclude(item.Renderer.Bounds);
            if (!context.content!.TryGet<QuarnResourceEntry>(item.EntryId, out var resource))
            {
                Exc.Report(ExcMap.CONTENT_MISSING_DATA, $"The item \"{item.SceneObject.Name}\" names resource {item.EntryId}, which has no row");
                continue;
            }

            // Scene items belong to no pool.
            var controller = Create(null);
            controller.Init(resource, null, item);
            Neutral.Add(controller);
        }
    }

    private void Scatter(ResourcesToSpawnEntry row, Transform[] areas)
    {
        if (row.Resource.Entry is not { } resource || !areas.ElementAtOrDefault(row.SpawnerNumber).Exists())
        {
            Exc.Report(ExcMap.CONTENT_MISSING_DATA, $"Row {row.Id} of resources_to_spawn has no resource, or the level has no area {row.SpawnerNumber}");
            return;
        }

        // The factory looks the pool up by id when it runs, because the pool cannot refer to
        // itself while it is being constructed.
        var pool = itemsPools_[row.Id] = new(() => Create(itemsPools_[row.Id]));
        var center = areas[row.SpawnerNumber].Position;
        var amount = QuarnDeveloperSettings.setResourcesX5 ? DeveloperAmountFactor * row.Amount : row.Amount;
        for (var i = 0; i < amount; i++)
        {
            var controller = pool.Get();
            // Placing waits for the callback because it needs the item's bounds. Each pass has its
            // own controller variable, so each callback places its own item.
            controller.Init(resource, () => Place(controller, center, row.SpawAreaRadius));
        }
    }

    private void Place(ResourceItemController controller, Vector3 center, float range)
    {
        // The result can be ignored: when no try is free, the point is the one with the least
        // overlap, and the item is still placed.
        places_.TryGetRandomPoint(center, range, controller.GetBounds().Size, out var point);
        controller.TrySetPosition(new ItemAnchorSettings { StartPosition = point, SetActive = true });
        // Taken after the move, so that the bounds are those of the final spot and later items
        // avoid it.
        places_.Exclude(controller.GetBounds());
        Spawned.Add(controller);
    }

    private ResourceItemController Create(ObjectPool<ResourceItemController>? pool)
    {
        // Pooled or not, each controller is listed here, which is how Dispose reaches them.
        controllers_.Add(new ResourceItemController(pool, services_));
        return controllers_[^1];
    }
}
