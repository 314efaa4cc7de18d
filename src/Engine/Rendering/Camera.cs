using System.Numerics;

namespace Quarn.Engine;

/// <summary>A perspective camera that renders the world from its object's position.</summary>
public sealed class Camera : Component
{
    [Stored] private bool isMain = false;
    [Stored] private int cullingMask = -1;
    [Stored] private float fieldOfView = 60;
    [Stored] private float nearClip = 0.3f;
    [Stored] private float farClip = 1000;
    [Stored] private Color background = Color.Black;
    [Stored] private int order = 0;

    /// <summary>The running camera that is marked as the main one, or null. Looked up at each call.</summary>
    public static Camera? Main
    {
        get
        {
            foreach (var camera in ComponentList<Camera>.Running)
            {
                if (camera.isMain && camera.SceneObject.Scene.IsLoaded)
                    return camera;
            }

            return null;
        }
    }

    public bool IsMain { get => isMain; set => isMain = value; }

    /// <summary>The layers that are drawn; 0 draws nothing.</summary>
    public int CullingMask { get => cullingMask; set => cullingMask = value; }

    /// <summary>The vertical field of view, in degrees.</summary>
    public float FieldOfView { get => fieldOfView; set => fieldOfView = value; }

    public float NearClip { get => nearClip; set => nearClip = value; }

    public float FarClip { get => farClip; set => farClip = value; }

    public Color Background { get => background; set => background = value; }

    /// <summary>Cameras draw in ascending order.</summary>
    public int Order { get => order; set => order = value; }

    public Rect PixelRect => new(0, 0, Screen.Width, Screen.Height);

    /// <summary>The view and projection, computed from the transform at each call.</summary>
    internal CameraView View => new(Transform.Position, Transform.Rotation, fieldOfView, nearClip, farClip, new Vector2(Screen.Width, Screen.Height));

    /// <summary>Projects to pixels from the lower left corner; z is the depth. Behind the camera the depth is negative and the position mirrored.</summary>
    public Vector3 WorldToScreen(Vector3 world) => View.WorldToScreen(world);

    /// <summary>Projects to viewport coordinates: 0 to 1 inside the picture.</summary>
    public Vector3 WorldToViewport(Vector3 world) => WorldToScreen(world) / new Vector3(Math.Max(1, Screen.Width), Math.Max(1, Screen.Height), 1);

    public Vector3 ScreenToWorld(Vector3 pixelAndDepth) => View.ScreenToWorld(pixelAndDepth);

    /// <summary>The ray through a pixel, starting at the near plane.</summary>
    public Ray ScreenRay(Vector2 pixel) => View.ScreenRay(pixel);
}
