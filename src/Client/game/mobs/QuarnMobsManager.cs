using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using MobGraphics;
using ObjectsInteractionsModule;
using ObrelEngine;
using ObrelEngine.Utils;
using QuarnGameContent;

namespace QuarnGameBase;

/// <summary>Owns the mobs of a level.</summary>
public sealed class QuarnMobsManager : SharedObjectWithDisposeFlagCheck
{
    private const int PlayerId = 99999;
    private const string PlayerName = "PlayerQuarn";
    private const float MoneyHeight = 1.5f;

    private readonly ReactiveDictionary<int, EnemyMobModel> mobModels_ = [];

    /// <summary>The views of enemies whose files have not loaded yet.</summary>
    private readonly List<MobViewController> loading_ = [];
    private QuarnEnemyParametersEntry[] enemyParameters_ = [];
    private PlayerMobModel? playerMobModel_;
    private int counter_;

    /// <summary>The enemies of this level by their ids, the dead included.</summary>
    public ReactiveDictionary<int, EnemyMobModel> Enemies => mobModels_;

    public PlayerMobModel? Player => playerMobModel_;

    /// <summary>The pit's transform; null between levels.</summary>
    public Transform? PlayerTransform => playerMobModel_?.Transform;

    /// <summary>The point where money is collected: above the anchor of carried items, or above the pit, which has none.</summary>
    public Vector3 MoneyCollectAnchorPos =>
        ((playerMobModel_?.DefaultItemAnchor.OrNone() ?? PlayerTransform)?.Position ?? Vector3.Zero) + Vector3.UnitY * MoneyHeight;

    public void LoadPlayerMob()
    {
        ReleasePlayerMob();
        playerMobModel_ = new PlayerMobModel(new MobGenerationArgs
        {
            MobViewController = new MobViewController(context, null),
            Context = context,
            IsPlayer = true,
            SceneName = PlayerName,
            Id = PlayerId,
        });
    }

    public void ReleasePlayerMob()
    {
        playerMobModel_?.Dispose();
        playerMobModel_ = null;
    }

    /// <summary>Starts to load an enemy. If its files are in memory, it is spawned synchronously. Bad content logs an error and spawns nothing.</summary>
    /// <param name="rotation">Euler angles in degrees.</param>
    /// <param name="roomType">Not used.</param>
    /// <param name="onLoaded">Gets the enemy placed and registered, but not yet alive: its parameters are applied afterwards.</param>
    /// <returns>The enemy's id.</returns>
    public int SpawnMob(
        int mobEntryId, int enemyEntryId, Vector3 position, Vector3 rotation, int level, bool activate, int roomType, Action<EnemyMobModel>? onLoaded)
    {
        var id = ++counter_;
        if (!context.content!.GetMap<QuarnMobsEntry>().TryGetValue(mobEntryId, out var entry))
        {
            EngineConsole.Error($"There is no mob row {mobEntryId} for enemy {id}");
            return id;
        }

        if (Array.Find(enemyParameters_, row => row.Enemy.Id == enemyEntryId && row.EnemyLevel == level) is not { } parameters)
        {
            EngineConsole.Error($"Not flound enemy data for type '{(QuarnEnemyTypeEnum)entry.MobType.Id}' level '{level}'");
            return id;
        }

        Load(entry, id, Place);
        return id;

        void Place(EnemyMobModel enemy)
        {
            if (!enemy.Transform.Exists())
            {
                EngineConsole.Error($"The rig of mob {mobEntryId} did not load: enemy {id} is left out");
                enemy.Dispose();
                return;
            }

            SetMobPosition(enemy, Register, position, rotation, activate);
            if (!enemy.Disposed)
                enemy.SetupOnScene(parameters);
        }

        void Register(EnemyMobModel enemy)
        {
            mobModels_.Add(id, enemy);
            onLoaded.SafeInvoke(enemy);
        }
    }

    /// <summary>
    /// Assembles an enemy of this kind and throws it away unseen. Its files are in memory then and its code has run once,
    /// so the first real one does not stall a frame of the battle.
    /// </summary>
    public void WarmUp(QuarnMobsEntry entry) => Load(entry, id: 0, enemy => enemy.Dispose());

    /// <param name="rotation">Euler angles in degrees.</param>
    public static void SetMobPosition(EnemyMobModel mob, Action<EnemyMobModel>? onLoaded, Vector3 position, Vector3 rotation, bool activate)
    {
        mob.Hierarchy.Transform.Position = position;
        mob.Hierarchy.Transform.EulerAngles = rotation;
        mob.Hierarchy.SceneObject.SetActive(activate);
        onLoaded?.Invoke(mob);
    }

    public void SetMobActive(int id, bool active)
    {
        if (TryGetMob(id, out var mob))
            mob.Transform.OrNone()?.SceneObject.SetActive(active);
    }

    /// <summary>Finds an enemy by id. Also returns false while its view is loading.</summary>
    public bool TryGetMob(int id, [NotNullWhen(true)] out EnemyMobModel? mob) => mobModels_.TryGetValue(id, out mob);

    public void DestroyMob(int id)
    {
        if (!TryGetMob(id, out var mob))
            return;
        mobModels_.Remove(id);
        mob.Dispose();
    }

    public void ReleaseMob(int id) => DestroyMob(id);

    /// <summary>Destroys all enemies. Those that still load never appear.</summary>
    public void ReleaseAllMobs()
    {
        loading_.ForEach(view => view.Dispose());
        loading_.Clear();
        foreach (var id in mobModels_.Keys.ToArray())
            DestroyMob(id);
    }

    protected override void Initialize()
    {
        enemyParameters_ = [.. context.content!.GetMap<QuarnEnemyParametersEntry>().Values];
        Subscribe(GetSharedObject<ScenesManager>().OnSceneLoaded, LoadPlayerMob, SceneLoadedOrder.Mobs);
    }

    protected override void DisposeIfInitialized()
    {
        ReleaseAllMobs();
        ReleasePlayerMob();
    }

    private void Load(QuarnMobsEntry entry, int id, Action<EnemyMobModel> assembled)
    {
        var view = new MobViewController(context, entry);
        loading_.Add(view);
        _ = new EnemyMobModel(new MobGenerationArgs { MobViewController = view, Context = context, Entry = entry, Id = id, OnLoaded = HandleLoaded });

        void HandleLoaded(BaseInteractorModel model)
        {
            loading_.Remove(view);
            assembled((EnemyMobModel)model);
        }
    }
}
