namespace Quarn.Gallery;

/// <summary>
/// Shows one topic, to be looked at in a window or as a picture. The class has the name of its scene; that scene's file
/// holds nothing but this component, which makes the rest.
/// </summary>
public abstract class GalleryScene : Component
{
    /// <summary>The frame at which the screenshot is taken, chosen to show the most. A frame is 1/60 s.</summary>
    public virtual int PictureFrame => 30;

    /// <summary>False while it still loads what it shows. <see cref="PictureFrame"/> counts from then on.</summary>
    public virtual bool IsReady => true;

    protected sealed override void Awake() => Build();

    protected abstract void Build();

    /// <summary>Adds a plain background in the ground's colour, for scenes that show only interface.</summary>
    protected static void AddGround()
    {
        var camera = new SceneObject("Camera").AddComponent<Camera>();
        (camera.IsMain, camera.CullingMask, camera.Background) = (true, 0, Palette.Ground);
    }
}
