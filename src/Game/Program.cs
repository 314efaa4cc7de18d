using System.Reflection;
using Quarn.Game;
#if !RELEASE
using Quarn.Game.Gallery;
#endif
using SkiaSharp;

const int failed = 1;
const int notUnderstood = 2;

if (LaunchOptions.Parse(args) is not { } launch)
{
    Console.Error.WriteLine(LaunchOptions.Usage);
    return notUnderstood;
}

var errors = new ErrorLines();
#if !RELEASE
if (launch.Gallery != null)
{
    GalleryPictures.Save(launch.Gallery, (scene, width, height) => Describe(scene, width, height, draw: true));
    return errors.Repeat(Console.Error) ? failed : 0;
}
#endif
var options = Describe(launch.Scene, launch.Size.Width, launch.Size.Height, launch.Screenshot != null);

int exitCode = launch.IsHeadless ? RunHeadless() : RunInWindow();
if (launch.Screenshot != null && IsOneColour(launch.Screenshot))
    EngineConsole.Error($"The picture '{launch.Screenshot}' has one colour only.");
if (launch.FailsOnErrors && errors.Repeat(Console.Error) && exitCode == 0)
    exitCode = failed;
return exitCode;

HostOptions Describe(string scene, int width, int height, bool draw) => new()
{
    GameAssemblies = [Assembly.Load("Quarn.Client"), Assembly.GetExecutingAssembly()],
    ContentFolder = FindContent(),
    DataFolder = launch.DataFolder,
    FirstScene = scene,
    Layers = new Dictionary<int, string>
    {
        [0] = "Default", [5] = "UI", [8] = "LocationObject", [9] = "HPBar", [12] = "InteractiveObject", [13] = "Money",
    },
    Width = width,
    Height = height,
    Background = new Color(0.08f, 0.09f, 0.12f),
    Draw = draw,
};

int RunInWindow()
{
    using var host = new WindowHost(options);
    int code = host.Run(launch.Frames);
    if (launch.Screenshot != null)
        host.SaveScreenshot(launch.Screenshot);
    return code;
}

int RunHeadless()
{
    using var host = new HeadlessHost(options);
    if (launch.Frames is { } frames)
        host.Step(frames);
    while (launch.Frames == null && !host.HasQuit)
        host.Step();
    if (launch.Screenshot != null)
        host.SaveScreenshot(launch.Screenshot);
    return host.Quit();
}

// A shipped game has its content beside it; while we develop, the build has written down where it lies.
static string FindContent()
{
    string beside = Path.Combine(AppContext.BaseDirectory, "content");
    if (Directory.Exists(beside))
        return beside;
    return Assembly.GetExecutingAssembly().GetCustomAttributes<AssemblyMetadataAttribute>().Single(entry => entry.Key == "ContentFolder").Value!;
}

static bool IsOneColour(string path)
{
    using var picture = SKBitmap.Decode(path);
    return picture == null || !picture.Pixels.AsSpan().ContainsAnyExcept(picture.Pixels[0]);
}
