using System.Numerics;
using MobGraphics;
using ObjectsInteractionsModule;

namespace QuarnGameBase;

/// <summary>Owns the mobs of a level.</summary>
public sealed class QuarnMobsManager : SharedObjectWithDisposeFlagCheck
{
    private const int playerId = 99999;
    private const string playerName = "PlayerQuarn";
    private const float moneyHeight = 1.5f;

    private PlayerMobModel? playerMobModel_;

    public PlayerMobModel? Player => playerMobModel_;

    /// <summary>None between two levels.</summary>
    public Transform? PlayerTransform => playerMobModel_?.Transform;

    /// <summary>Above the anchor of carried items, or above the pit, which has none.</summary>
    public Vector3 MoneyCollectAnchorPos =>
        ((playerMobModel_?.DefaultItemAnchor.OrNone() ?? PlayerTransform)?.Position ?? Vector3.Zero) + Vector3.UnitY * moneyHeight;

    public void LoadPlayerMob()
    {
        ReleasePlayerMob();
        playerMobModel_ = new PlayerMobModel(new MobGenerationArgs
        {
            MobViewController = new MobViewController(context, null),
            Context = context,
            IsPlayer = true,
            SceneName = playerName,
            Id = playerId,
        });
    }

    public void ReleasePlayerMob()
    {
        playerMobModel_?.Dispose();
        playerMobModel_ = null;
    }

    protected override void Initialize() => Subscribe(GetSharedObject<ScenesManager>().OnSceneLoaded, LoadPlayerMob, SceneLoadedOrder.Mobs);

    protected override void DisposeIfInitialized() => ReleasePlayerMob();
}
