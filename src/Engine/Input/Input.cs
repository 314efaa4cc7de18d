using System.Numerics;

namespace Quarn.Engine;

/// <summary>The state of all devices, which holds for the entire frame.</summary>
public static class Input
{
    /// <summary>In pixels, from the lower left corner.</summary>
    public static Vector2 PointerPosition => throw new NotImplementedException();

    /// <summary>The first gamepad's stick, its dead zone taken out.</summary>
    public static Vector2 Stick => throw new NotImplementedException();

    public static ReadOnlySpan<Touch> Touches => throw new NotImplementedException();

    public static ReadOnlySpan<char> TypedText => throw new NotImplementedException();

    /// <summary>0 is the left button, 1 the right, 2 the middle one.</summary>
    public static bool ButtonHeld(int button) => throw new NotImplementedException();

    public static bool KeyHeld(KeyCode key) => throw new NotImplementedException();

    public static bool KeyWentDown(KeyCode key) => throw new NotImplementedException();

    public static bool KeyWentUp(KeyCode key) => throw new NotImplementedException();

    public static float Axis(string name) => throw new NotImplementedException();

    public static float RawAxis(string name) => throw new NotImplementedException();
}
