/*
 * Joins a FileGame, which ships and loads files, with a ContentFixture, which holds the tables,
 * under one Context for the asset tests. A test ships bundles built by Bundle, starts loading
 * through Context, and plays on with Await, AwaitFiles or StepUntil until the work has ended.
 * Nothing progresses between these calls unless the host is stepped.
 */
using System.Text;
using ObrelEngine.Infrastructure;
using ObrelEngine.Infrastructure.FileSystem;
using Quarn.Client.Tests.Files;

namespace Quarn.Client.Tests.Content;

/// <summary>A running game with tables and a package of bundles.</summary>
internal sealed class AssetGame : IDisposable
{
    private readonly FileGame files_ = new();
    private readonly ContentFixture content_ = new();
    /// <summary>
    /// Numbers the bundles given to Load, so that each gets a path of its own and two loads in one
    /// test never share a file.
    /// </summary>
    private int loaded_;

    public AssetGame(Dictionary<string, List<Dictionary<string, object>>>? tables = null)
    {
        // The tables are read and bound first, because the context takes the finished Content when
        // it is made.
        Context = new Context("Assets", files_.playground.permanent, content_.Load(tables ?? []).Content);
        Context.shared.Add<EngineUpdateEventController>();
    }

    public Context Context { get; }

    public HeadlessHost Host => files_.playground.host;

    public List<ExceptionArgs> Reports => files_.reports.All;

    public void Ship(string path, byte[] bundle) => files_.Ship(path, bundle);

    public FileHolder Load(byte[] bundle)
    {
        var path = $"test/{++loaded_}_20260101_000000{AssetBundle.Extension}";
        Ship(path, bundle);
        return files_.Load(new LoadFileArgs(path, FileType.UncompressedBundle))!;
    }

    /// <summary>Plays on until everything that was put into the fork has ended.</summary>
    public void Await(Action<ForkHelper> fill)
    {
        var fork = new ForkHelper(Context);
        var ended = false;
        fill(fork);
        // Called after fill, so that the end is asked for only once all the work is in the fork.
        fork.Finalize(() => ended = true);
        StepUntil(() => ended);
    }

    /// <summary>Plays on until all files that were asked for so far are there.</summary>
    public void AwaitFiles()
    {
        var ended = false;
        // Put behind the files already in the queue, the action runs when they are through.
        Context.GetSharedObject<FilesManager>().DefaultQueue.Add(() => ended = true);
        StepUntil(() => ended);
    }

    /// <summary>
    /// Running out of steps fails the test here, instead of letting it go on with half-loaded
    /// state.
    /// </summary>
    public void StepUntil(Func<bool> condition) => Assert.True(files_.StepUntil(condition));

    public static byte[] Bundle(Action<AssetBundleWriter> fill)
    {
        using var writer = new AssetBundleWriter();
        fill(writer);
        return writer.ToBytes();
    }

    public static byte[] Text(string text) => Encoding.UTF8.GetBytes(text);

    public static byte[] Picture()
    {
        using var bitmap = new SkiaSharp.SKBitmap(8, 8);
        return bitmap.Encode(SkiaSharp.SKEncodedImageFormat.Png, 100).ToArray();
    }

    public void Dispose()
    {
        // The game goes first, as its permanent context is the parent of Context; only then does
        // the content clear the static maps.
        files_.Dispose();
        content_.Dispose();
    }
}
