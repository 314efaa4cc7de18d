/*
 * Prepares the player's base whenever a scene is loaded. Initialize fetches the markers and
 * settings once and subscribes; each load then finds the base in the scene, gives it its scale and
 * durability, and marks it.
 */
using QuarnBuildingModule;
using QuarnGameContent;

/// <summary>Sets up the base of each loaded level, and puts a marker on it.</summary>
public sealed class PlayerBaseModule : SharedObjectWithDisposeFlagCheck
{
    private const int MarkerId = 92324;
    private const int MarkerIcon = 6;

    private MarkersManager markersManager_ = null!;
    private QuarnPlayerBaseSettingsEntry settings_ = null!;
    private PlayerBase? playerBase_;

    /// <summary>The current level's base; null between levels.</summary>
    public PlayerBase? PlayerBase => playerBase_.OrNone();

    public void SetupPlayerOnSceneLoad()
    {
        playerBase_ = Scenes.FindFirst<PlayerBase>();
        // A scene without a base gets no marker, and PlayerBase stays null.
        if (!playerBase_.Exists())
            return;
        // This also sets the time scale back to 1, after a fallen base has set it to 0.
        playerBase_.Initialize(settings_.Scale, settings_.Durability);
        playerBase_.OnBaseDestroyed += () => BattleEffects.PlayBaseFall(context, playerBase_!);
        markersManager_.AddTargetMarker(
            MarkerId, playerBase_.Transform.Position, onClick: null, textColor: "FFFFFF", iconColor: "FFCF02", hasHpBar: true, MarkerIcon);
    }

    protected override void Initialize()
    {
        markersManager_ = GetSharedObject<MarkersManager>();
        context.content!.GetSettings(out settings_!);
        // Subscribed last, because the handler uses both fields set above.
        Subscribe(GetSharedObject<ScenesManager>().OnSceneLoaded, SetupPlayerOnSceneLoad, SceneLoadedOrder.Base);
    }
}
