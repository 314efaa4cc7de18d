/// <summary>
/// Holds the main camera and switches its drawing off and on. Levels bring cameras of their own: when the held one is
/// gone, the next question finds its successor.
/// </summary>
public sealed class CameraController : SharedObject, ICameraController
{
    /// <summary>The layers that the camera drew before the switch-off; 0 for none.</summary>
    private int cachedCullingMask_;
    private Camera? camera_;

    public Camera? Camera
    {
        get
        {
            if (camera_.Exists())
                return camera_;

            // The old camera's layers are not the new one's.
            cachedCullingMask_ = 0;
            return camera_ = Camera.Main;
        }
    }

    public void ToggleRenderer(bool enabled)
    {
        var camera = Camera;
        if (camera is null)
            return;
        if (enabled)
        {
            if (cachedCullingMask_ != 0)
                camera.CullingMask = cachedCullingMask_;
        }
        else if (camera.CullingMask != 0)
        {
            cachedCullingMask_ = camera.CullingMask;
            camera.CullingMask = 0;
        }
    }

    protected override void OnInit() => camera_ = Camera.Main;
}
