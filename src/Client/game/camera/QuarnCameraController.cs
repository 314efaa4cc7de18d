using ObrelEngine;
using QuarnGameContent;

namespace QuarnGameBase;

/// <summary>Finds the camera of each loaded level, and gives its rig the angle and the distance.</summary>
public sealed class QuarnCameraController : SharedObjectWithDisposeFlagCheck
{
    private QuarnSettingsEntry quarnSettingsEntry_ = null!;
    private CameraMover? cameraMover_;
    private Camera? camera_;

    public event Action? CameraLoaded;

    /// <summary>The current level's camera; null between levels.</summary>
    public Camera? Camera => camera_.OrNone();

    /// <summary>The current level's camera rig; null between levels.</summary>
    public CameraMover? CameraMover => cameraMover_.OrNone();

    protected override void Initialize()
    {
        context.content!.GetSettings(out quarnSettingsEntry_!);
        Subscribe(GetSharedObject<ScenesManager>().OnSceneLoaded, HandleSceneLoaded, SceneLoadedOrder.Camera);
    }

    private void HandleSceneLoaded()
    {
        camera_ = Camera.Main;
        cameraMover_ = Scenes.FindFirst<CameraMover>();
        cameraMover_.OrNone()?.SetAngle(quarnSettingsEntry_.CameraVerticalAngle);
        cameraMover_.OrNone()?.SetDistance(quarnSettingsEntry_.CameraDistance);
        CameraLoaded.SafeInvoke();
    }
}
