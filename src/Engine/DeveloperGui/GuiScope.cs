namespace Quarn.Engine;

/// <summary>Ends a group of controls when disposed, and with it all that was left open inside.</summary>
public readonly struct GuiScope : IDisposable
{
    private readonly int depth;
    private readonly int component;

    /// <param name="depth">How many groups were open before.</param>
    /// <param name="component">Whose pass it belongs to: a scope that was kept must not close another's groups.</param>
    internal GuiScope(int depth, int component) => (this.depth, this.component) = (depth, component);

    public void Dispose() => GuiPass.Current?.Close(depth, component);
}
