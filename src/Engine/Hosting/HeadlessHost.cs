namespace Quarn.Engine;

/// <summary>Runs the same game without a window, on the calling thread, and moves only when told.</summary>
public sealed class HeadlessHost : IDisposable
{
    public HeadlessHost(HostOptions options) => throw new NotImplementedException();

    public InputQueue Input => throw new NotImplementedException();

    public IReadOnlyList<string> OpenedUrls => throw new NotImplementedException();

    public void Step(int frames = 1, float seconds = 1 / 60f) => throw new NotImplementedException();

    public bool StepUntil(Func<bool> condition, int maxFrames, float seconds = 1 / 60f) => throw new NotImplementedException();

    public void SaveScreenshot(string path) => throw new NotImplementedException();

    public void Dispose() => throw new NotImplementedException();
}
