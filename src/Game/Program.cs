using System.Reflection;
using Quarn.Game;
using SkiaSharp;

const int failed = 1;
const int notUnderstood = 2;

if (LaunchOptions.Parse(args) is not { } launch)
{
    Console.Error.WriteLine(LaunchOptions.Usage);
    return notUnderstood;
}

var errors = new ErrorLines();
var options = new HostOptions
{
    GameAssemblies = [Assembly.Load("Quarn.Client"), Assembly.GetExecutingAssembly()],
    ContentFolder = FindContent(),
    DataFolder = launch.DataFolder,
    FirstScene = launch.Scene,
    Layers = new Dictionary<int, string>
    {
        [0] = "Default", [5] = "UI", [8] = "LocationObject", [9] = "HPBar", [12] = "InteractiveObject", [13] = "Money",
    },
    Background = new Color(0.08f, 0.09f, 0.12f),
    Draw = launch.Screenshot != null,
};

int exitCode = launch.IsHeadless ? RunHeadless() : RunInWindow();
if (launch.Screenshot != null && IsOneColour(launch.Screenshot))
    EngineConsole.Error($"The picture '{launch.Screenshot}' has one colour only.");
if (launch.FailsOnErrors && errors.Repeat(Console.Error) && exitCode == 0)
    exitCode = failed;
return exitCode;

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
