namespace Quarn.Engine;

/// <summary>Runs the same game without a window, on the calling thread, and moves only when told.</summary>
public sealed class HeadlessHost : IDisposable
{
    private readonly ManualClock clock;
    private readonly EngineSession session;

    public HeadlessHost(HostOptions options)
    {
        clock = new ManualClock(options.StartTime ?? new DateTime(2026, 1, 1, 12, 0, 0, DateTimeKind.Utc));
        Background.RunsInDelivery = true;
        session = new EngineSession(options, clock);
    }

    public InputQueue Input { get; } = new();

    public IReadOnlyList<string> OpenedUrls { get; } = [];

    public void Step(int frames = 1, float seconds = 1 / 60f)
    {
        if (!(seconds > 0))
            throw new ArgumentOutOfRangeException(nameof(seconds), seconds, "Time moves on in every frame.");
        for (int i = 0; i < frames; i++)
        {
            clock.Advance(seconds);
            session.RunFrame(seconds);
        }
    }

    /// <summary>Steps until the condition holds; answers whether it did.</summary>
    public bool StepUntil(Func<bool> condition, int maxFrames, float seconds = 1 / 60f)
    {
        for (int i = 0; i < maxFrames && !condition(); i++)
            Step(1, seconds);
        return condition();
    }

    public void SaveScreenshot(string path) => throw new NotImplementedException();

    public void Dispose() => session.Dispose();
}
