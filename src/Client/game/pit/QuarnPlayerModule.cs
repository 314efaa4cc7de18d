/*
 * Initialize caches the levels provider, the settings and the pit's level rows.
 * SetupPlayerOnSceneLoad passes them to the pit it finds in the scene, so it must run later.
 */
using System.Numerics;
using ObjectsInteractionsModule;
using QuarnGameContent;

/// <summary>Initializes the pit of a loaded level from the settings, and opens the floor below it.</summary>
public sealed class QuarnPlayerModule : SharedObjectWithDisposeFlagCheck
{
    private QuarnLevelsProvider levelsProvider_ = null!;
    private QuarnPlayerSettingsEntry settings_ = null!;
    private QuarnPlayerLevelSettingsEntry[] pitLevels_ = [];

    public void SetupPlayerOnSceneLoad()
    {
        if (Scenes.FindFirst<PlayerQuarn>() is not { } pit)
            return;
        var level = levelsProvider_.CurrentLevel;
        pit.Initialize(
            settings_.MovementAcceleration, settings_.ScaleTime, settings_.CameraZoomTime, pitLevels_,
            new Vector2(level.SizeXMin, level.SizeYMin), new Vector2(level.SizeXMax, level.SizeYMax));
        pit.LevelRaised += () => GameEffects.Play(context, GameEffects.SizeUp, pit.Transform.Position, pit.QuarnScale);

        var floor = Scenes.FindFirst<LocationColliderGenerator>();
        // Activate cuts one opening for each pit already added, so the pit has to be registered
        // first.
        floor?.AddQuarn(pit);
        floor?.Activate();
    }

    protected override void Initialize()
    {
        levelsProvider_ = GetSharedObject<QuarnLevelsProvider>();
        context.content!.GetSettings(out settings_!);
        // The pit reads the row at index Level - 1, so these must come in level order, starting
        // with level 1.
        pitLevels_ = [.. context.content.GetMap<QuarnPlayerLevelSettingsEntry>().Values];
    }
}
