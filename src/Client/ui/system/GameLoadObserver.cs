namespace SystemUI;

[Placeholder("load progress")]
public sealed class GameLoadObserver : SharedObjectWithDisposeFlagCheck
{
    /// <summary>How many load tasks the progress counts on, as long as fewer were announced.</summary>
    public int expectedTasks;
}
