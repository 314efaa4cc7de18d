using ObrelEngine.Infrastructure;

namespace Quarn.Client.Tests.Core;

/// <summary>The engine without a window, with the tree of contexts that the start-up would make, but nothing else in it.</summary>
internal sealed class Playground : IDisposable
{
    public readonly HeadlessHost host;
    public readonly Context eternal;
    public readonly Context permanent;

    /// <param name="data">What the game keeps on the device; without it, a folder for this once.</param>
    /// <param name="content">Holds the built-in files of the game, if the test needs any.</param>
    public Playground(string? streamingAssets = null, string? data = null, string? content = null)
    {
        host = new HeadlessHost(new HostOptions
        {
            GameAssemblies = [typeof(Context).Assembly, typeof(Playground).Assembly],
            StreamingAssetsFolder = streamingAssets,
            DataFolder = data,
            ContentFolder = content,
        });
        try
        {
            Context.root = eternal = new Context("Eternal", null);
            eternal.shared.Add<EngineUpdateEventController>();
            eternal.shared.Add<EngineEventController>();
            permanent = new Context("Permanent", eternal);
            permanent.shared.Add<EngineUpdateEventController>();
            host.Step();
        }
        catch
        {
            // Nobody else has the host yet, and while it lives every later test fails.
            host.Dispose();
            throw;
        }
    }

    public void Dispose()
    {
        using (host)
            eternal.Dispose();
    }
}
