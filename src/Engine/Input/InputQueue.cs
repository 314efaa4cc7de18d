using System.Numerics;

namespace Quarn.Engine;

/// <summary>Where device events enter: the window writes here, and so do tests.</summary>
public sealed class InputQueue
{
    internal InputQueue() { }

    public void Key(KeyCode key, bool down) => throw new NotImplementedException();

    public void Button(int button, bool down) => throw new NotImplementedException();

    public void Pointer(Vector2 position) => throw new NotImplementedException();

    public void Wheel(float notches) => throw new NotImplementedException();

    public void Touch(int fingerId, TouchPhase phase, Vector2 position) => throw new NotImplementedException();

    public void Stick(Vector2 value) => throw new NotImplementedException();

    public void Text(string typed) => throw new NotImplementedException();

    public void Focus(bool focused) => throw new NotImplementedException();

    public void Minimise(bool minimised) => throw new NotImplementedException();

    public void Resize(int width, int height) => throw new NotImplementedException();
}
