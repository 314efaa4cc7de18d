namespace SharedObjectExtension;

/// <summary>Runs a callback whenever it is disposed.</summary>
public sealed class DisposableAction : IDisposable
{
    private readonly Action onDispose_;

    public DisposableAction(Action onDispose)
    {
        ArgumentNullException.ThrowIfNull(onDispose);
        onDispose_ = onDispose;
    }

    public void Dispose() => onDispose_();
}
