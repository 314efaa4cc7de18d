using System.Numerics;
using ObjectsInteractionsContentModule;
using QuarnBuildingModule;
using QuarnGameContent;

namespace ObjectsInteractionsModule;

/// <summary>Owns what the pit interacts with in a level: the plots and the swallowable items.</summary>
public sealed class QuarnInteractiveObjectsManager
    : BaseObjectsInteractionsManager<InteractiveObject<ObjectInteractionComponent>, ObjectInteractionComponent>
{
    private readonly List<ObjectInteractionComponent> interactionComponents_ = [];
    private QuarnLevelsProvider levelsProvider_ = null!;
    private QuarnSettingsEntry? settings_;
    private LevelItems? items_;

    /// <summary>The items that were scattered over the level, swallowed ones included.</summary>
    public IReadOnlyList<ResourceItemController> AllResources => items_?.Spawned ?? [];

    /// <summary>The items that are placed in the level's scene.</summary>
    public IReadOnlyList<ResourceItemController> NeutralItems => items_?.Neutral ?? [];

    /// <summary>The plots' components, in scene order.</summary>
    public IReadOnlyList<ObjectInteractionComponent> InteractionComponents => interactionComponents_;

    public override void LoadAllObjects()
    {
        DisableAllObjects();
        if (Scenes.FindFirst<QuarnSceneHierarchy>() is not { } scene)
            return;
        LoadPlots();
        items_ = new LevelItems(context, settings_);
        items_.Load(scene, levelsProvider_.CurrentLevel);
    }

    public override void DisableAllObjects()
    {
        items_?.Dispose();
        items_ = null;
        interactionComponents_.Clear();
        base.DisableAllObjects();
    }

    /// <summary>Animates a copy of a resource flying from one place to another.</summary>
    /// <param name="resId">The id of one of the level's spawn rows.</param>
    public void SpawnResourceObject(int resId, Vector3 startPosition, Vector3 enPos) => items_?.FlyCopy(resId, startPosition, enPos);

    public ProductionItemsEntry? FindPrductionItemByMoenyType(int moneyType) =>
        context.content!.GetMap<ProductionItemsEntry>().Values.FirstOrDefault(item => item.MoneyType.Id == moneyType);

    protected override void OnBaseInitialized()
    {
        levelsProvider_ = GetSharedObject<QuarnLevelsProvider>();
        context.content!.GetSettings(out settings_);
    }

    private void LoadPlots()
    {
        Scenes.FindAll(interactionComponents_);

        // All are reset before any listens, or what an earlier round left completed would unlock a plot.
        foreach (var component in interactionComponents_)
            SetStatus(component.EntryId, component.BlockerObjects.Length == 0 ? InteractiveObjectStatus.Active : InteractiveObjectStatus.Pending);

        foreach (var component in interactionComponents_)
        {
            var id = component.EntryId;
            if (interactiveObjects_.ContainsKey(id) || !context.content!.TryGet<InteractiveObjectsEntry>(id, out var entry))
            {
                Exc.Report(ExcMap.CONTENT_MISSING_DATA, $"The plot \"{component.SceneObject.Name}\" is left out: row {id} is missing, or belongs to another");
                component.SceneObject.SetActive(false);
                continue;
            }

            var plot = new BuildingPointInteractiveObject(context, id, InteractiveObjectsTypesEnum.Building);
            interactiveObjects_.Add(id, plot);
            plot.Init(component, entry);
        }
    }
}
