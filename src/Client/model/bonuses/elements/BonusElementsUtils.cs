/*
 * Scans for the element type classes, creates one controller of each and indexes the controllers
 * by type id and by the player-state record they handle. Load fills the maps once, under a lock,
 * on Initialize or when a lookup first needs them. After that, a question about an item is
 * answered by finding its controller and passing the question on. View controllers are not kept
 * here: their class is found through the TypeId that the scan gave to the controller.
 */
using System.Diagnostics.CodeAnalysis;
using ObrelEngine.Utils;
using SharedModel;

namespace Bonuses;

/// <summary>The registry of the controllers for bonus element types. The deploy must be loaded first.</summary>
public sealed class BonusElementsUtils : SharedObjectWithDisposeFlagCheck
{
    private readonly Dictionary<Type, List<IBonusElementComponentAssigner>> componentAssigners_ = [];
    private readonly Dictionary<int, BonusElementController> controllers_ = [];
    private readonly Dictionary<Type, BonusElementController> controllersByType_ = [];
    private readonly Lock locker_ = new();
    private BonusElementController defaultController_ = null!;
    private bool loaded_;

    /// <summary>Returns the controller of an element type, or the default controller if the type has none.</summary>
    public BonusElementController Get(int id)
    {
        Load();
        return controllers_.GetValueOrDefault(id, defaultController_);
    }

    public BonusElementController Get(ItemModel item) => Get(item.typeId);

    public ExtreactSubBonusesResult GetExtractMode(BonusRollArgs args, ItemModel item, out BonusEntry? subBonus) =>
        Get(item).GetExtractMode(args, item, out subBonus);

    /// <summary>
    /// Matches the controller's exact class, so an assigner declared for a base controller is not
    /// applied to the controllers derived from it. A controller without assigners leaves the item
    /// as it is.
    /// </summary>
    public void AssignComponents(ItemModel item, BonusElementController controller)
    {
        if (!componentAssigners_.TryGetValue(controller.GetType(), out var assigners))
            return;
        foreach (var assigner in assigners)
            assigner.TryAddComponent(item, controller);
    }

    public BonusElementViewController? GetViewController(ItemModel item) => GetViewController(Get(item));

    /// <summary>Creates a new view controller on each call. Returns null if the element type has none.</summary>
    public BonusElementViewController? GetViewController(BonusElementController controller)
    {
        if (!context.assemblyScanner.GetTypesMapByNameSafe<BonusElementViewController>().TryGetValue(controller.TypeId, out var type))
            return null;
        var view = Activator.CreateInstance(type) as BonusElementViewController;
        view?.Init(controller);
        return view;
    }

    /// <summary>Returns the item's display data, or null for an item that is not shown.</summary>
    public ItemViewData? GetViewData(ItemModel item) => GetViewController(item)?.GetData(item);

    /// <summary>
    /// Looks up the record's exact runtime type. Returns null when no controller names that type as
    /// its ModelType.
    /// </summary>
    public ItemModel? CreateFromModel(AbstractSharedModel record)
    {
        Load();
        return controllersByType_.GetValueOrDefault(record.GetType())?.CreateFromModel(record);
    }

    public bool TryGetEntryType(BonusElementTypeEntry typeEntry, [NotNullWhen(true)] out Type? type)
    {
        type = Get(typeEntry.Id).GetEntryType();
        return type is not null;
    }

    public bool TryCast<T>(ItemModel item, [NotNullWhen(true)] out T? result) where T : class => Get(item).TryCast(item, out result);

    /// <summary>
    /// Returns the element types by tech title. Throws before the deploy is loaded: callers cache the result, and an empty one would break
    /// every later roll.
    /// </summary>
    internal static Dictionary<string, BonusElementTypeEntry> GetTypesByTitle(Context context) =>
        context.content is { findEntryMap.Count: > 0 } content
            ? content.GetTechTitled<BonusElementTypeEntry>()
            : throw new InvalidOperationException($"Bonuses are asked for in {context} before its tables are bound. Wait for DeployLoaded.");

    protected override void Initialize() => Load();

    private void Load()
    {
        // The check outside the lock keeps later lookups cheap. The one inside stops a thread that
        // waited from filling the maps again, where Add would throw on the repeated keys.
        if (loaded_)
            return;
        lock (locker_)
        {
            if (loaded_)
                return;
            // Comes first because it throws while the tables are not bound. Nothing is filled and
            // loaded_ is still false at that point, so a later call can load normally.
            LoadControllers(GetTypesByTitle(context));
            LoadAssigners();
            loaded_ = true;
        }
    }

    private void LoadControllers(Dictionary<string, BonusElementTypeEntry> types)
    {
        foreach (var (name, type) in context.assemblyScanner.GetTypesMapByNameSafe<BonusElementController>())
        {
            var controller = (BonusElementController)Activator.CreateInstance(type)!;
            controller.TypeId = name;
            // Add throws if two controllers name the same record type. This happens before the
            // table lookup, so a controller without a table entry still serves CreateFromModel,
            // while Get answers with the default controller for its type.
            if (controller.ModelType is { } record)
                controllersByType_.Add(record, controller);

            // The default controller is kept out of the id map and gets no typeEntry.
            if (name == DefaultBonusElementController.Name)
                defaultController_ = controller;
            else if (types.TryGetValue(name, out controller.typeEntry))
                controllers_.Add(controller.typeEntry.Id, controller);
            else
                Log.Warning("Missing entry for bonus type " + name);
        }
    }

    private void LoadAssigners()
    {
        foreach (var type in context.assemblyScanner.GetTypesMapByNameSafe<IBonusElementComponentAssigner>().Values)
        {
            // The controller class is read from the direct base class, which must have exactly one
            // type argument. An assigner that derives through a further non-generic class is
            // therefore refused.
            if (type.BaseType?.GenericTypeArguments is not [var controller])
                throw new NotSupportedException($"Unsupported type {type}");
            componentAssigners_.GetOrSet(controller).Add((IBonusElementComponentAssigner)Activator.CreateInstance(type)!);
        }
    }
}
