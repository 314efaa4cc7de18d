/// <summary>A stand-alone event bus for code outside any context.</summary>
public sealed class EventsManager : IDisposable
{
    private readonly GlobalEventsController controller_ = new();

    /// <summary>
    /// The subscription isn't returned, so a caller ends it through Unsubscribe with an equal
    /// delegate, or ends all of them through Dispose.
    /// </summary>
    public void Subscribe<T>(Action handler) where T : GlobalEvent => controller_.Subscribe<T>(handler);

    public void Unsubscribe<T>(Action handler) => controller_.Unsubscribe<T>(handler);

    public void Invoke<T>() where T : GlobalEvent => controller_.Invoke<T>();

    public void Dispose() => controller_.Dispose();
}
