namespace Quarn.Engine;

/// <summary>Ends a group of controls when disposed.</summary>
[Placeholder("developer GUI")]
public readonly struct GuiScope : IDisposable
{
    public void Dispose() { }
}
