using System.Numerics;

namespace Quarn.Engine;

[Placeholder("drawing")]
public sealed class Camera : Component
{
    /// <summary>Looked up at the call: active, enabled, and marked as the main one.</summary>
    public static Camera? Main => null;

    public bool IsMain { get; set; }

    /// <summary>The layers that are drawn; 0 draws nothing.</summary>
    public int CullingMask { get; set; } = -1;

    public float FieldOfView { get; set; } = 60;

    public float NearClip { get; set; } = 0.3f;

    public float FarClip { get; set; } = 1000;

    public Color Background { get; set; }

    /// <summary>Cameras draw in ascending order.</summary>
    public int Order { get; set; }

    public Rect PixelRect => new(0, 0, Screen.Width, Screen.Height);

    /// <summary>Pixels from the lower left corner; z is the depth, negative behind the camera.</summary>
    public Vector3 WorldToScreen(Vector3 world) => default;

    /// <summary>0 to 1 inside the picture.</summary>
    public Vector3 WorldToViewport(Vector3 world) => default;

    public Vector3 ScreenToWorld(Vector3 pixelAndDepth) => default;

    public Ray ScreenRay(Vector2 pixel) => new(default, Vector3.UnitZ);
}
