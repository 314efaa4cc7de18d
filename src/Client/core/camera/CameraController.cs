/// <summary>
/// Holds the main camera and switches its rendering off and on. Levels bring their own cameras: once the cached one is destroyed, the next
/// access finds the new one.
/// </summary>
public sealed class CameraController : SharedObject, ICameraController
{
    /// <summary>The camera's culling mask before rendering was switched off; 0 when nothing is saved.</summary>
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
