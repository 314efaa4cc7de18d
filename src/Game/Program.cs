using Quarn.Game;
#if !RELEASE
using Quarn.Game.Gallery;
#endif
using Quarn.Game.Scripting;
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
var options = Describe(launch.Scene, launch.Size.Width, launch.Size.Height, launch.Screenshot != null || launch.Input != null) with { SoundFile = launch.Sound };

int exitCode = launch.IsHeadless ? RunHeadless() : RunInWindow();
if (launch.Screenshot != null && IsOneColour(launch.Screenshot))
    EngineConsole.Error($"The picture '{launch.Screenshot}' has one colour only.");
if (launch.FailsOnErrors && errors.Repeat(Console.Error) && exitCode == 0)
    exitCode = failed;
return exitCode;

HostOptions Describe(string scene, int width, int height, bool draw) =>
    GameSetup.Options with { DataFolder = launch.DataFolder, FirstScene = scene, Width = width, Height = height, Draw = draw };

int RunInWindow()
{
    using var host = new WindowHost(options);
    var script = launch.Input == null ? null : new InputScript(launch.Input, host.Input, host.SaveScreenshot);
    int code = host.Run(launch.Frames, script == null ? null : script.Step);
    if (launch.Screenshot != null)
        host.SaveScreenshot(launch.Screenshot);
    return code;
}

int RunHeadless()
{
    using var host = new HeadlessHost(options);
    var script = launch.Input == null ? null : new InputScript(launch.Input, host.Input, host.SaveScreenshot);
    for (int frame = 1; !host.HasQuit && !(frame > launch.Frames); frame++)
    {
        bool mayBeLast = launch.Frames == null || frame == launch.Frames;
        host.IsDrawing = script?.NeedsPicture == true || (launch.Screenshot != null && mayBeLast);
        host.Step();
        script?.Step();
    }

    if (launch.Screenshot != null)
        host.SaveScreenshot(launch.Screenshot);
    return host.Quit();
}

static bool IsOneColour(string path)
{
    using var picture = SKBitmap.Decode(path);
    return picture == null || !picture.Pixels.AsSpan().ContainsAnyExcept(picture.Pixels[0]);
}
