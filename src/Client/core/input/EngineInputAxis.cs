/*
 * Supplies the strings with which InputManager polls movement, rotation and scrolling.
 */
namespace ObrelEngine.Infrastructure;

/// <summary>Names of the engine's axes.</summary>
public static class EngineInputAxis
{
    /// <summary>
    /// InputManager reads this one through Input.Axis, but movement and rotation through
    /// Input.RawAxis.
    /// </summary>
    public const string MouseScrollWheel = "Mouse ScrollWheel";
    public const string MouseX = "Mouse X";
    public const string MouseY = "Mouse Y";
    public const string Horizontal = "Horizontal";
    public const string Vertical = "Vertical";
    public const string Float = "Float";
    public const string Fov = "Fov";
    public const string RT = "RT";
    public const string Nitro = "Nitro";
}
