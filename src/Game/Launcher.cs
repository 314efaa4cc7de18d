using Quarn.Game.Scripting;
using SkiaSharp;

namespace Quarn.Game;

/// <summary>Runs the game as a command line asks, in a window or headless. The gallery starts through it, too.</summary>
internal static class Launcher
{
    /// <param name="allowsScene">Whether <c>--scene</c> is a known flag: players start with the first scene only.</param>
    /// <returns>The exit code of the process.</returns>
    public static int Run(IReadOnlyList<string> arguments, HostOptions setup, bool allowsScene)
    {
        if (arguments.Contains("--help"))
        {
            Console.WriteLine(LaunchOptions.Usage(allowsScene));
            return ExitCodes.Success;
        }

        if (LaunchOptions.Parse(arguments, allowsScene, out string mistake) is not { } launch)
        {
            Console.Error.WriteLine($"{mistake}\n\n{LaunchOptions.Usage(allowsScene)}");
            return ExitCodes.BadArguments;
        }

        // Only the developers' builds and scenes draw the developer GUI.
        if (NativeLibraries.FindMissing(withDeveloperGui: allowsScene) is { } library)
            return Refuse(launch, ExitCodes.MissingLibrary,
                $"The library {library} is missing or cannot be loaded: please install {Application.ProductName} again.",
                $"Библиотека {library} не найдена или не загружается. Установите {Application.ProductName} заново.");
        if (!Resources.AreIntactIn(setup.ContentFolder!))
            return Refuse(launch, ExitCodes.MissingContent,
                $"The game's content in {setup.ContentFolder} is missing or damaged: please install {Application.ProductName} again.",
                $"Данные игры в {setup.ContentFolder} не найдены или повреждены. Установите {Application.ProductName} заново.");

        string? dataFolder = DataFolderOf(launch);
        using var folderLock = dataFolder == null ? null : DataFolderLock.TryTake(dataFolder);
        if (dataFolder != null && folderLock == null)
            return Refuse(launch, ExitCodes.AlreadyRunning, $"{Application.ProductName} is already running.", $"Игра {Application.ProductName} уже запущена.");

        try
        {
            return Play(launch, setup with { DataFolder = dataFolder });
        }
        catch (GraphicsException failure)
        {
            return Refuse(launch, GraphicsException.ExitCode, failure.Message, "Игра не может ничего показать: нужны экран и видеодрайвер с OpenGL 3.3.");
        }
    }

    /// <summary>
    /// Gallery and demo scenes change money, clock and offers, so they stay out of the player's save. Null for a headless game without
    /// a folder, which makes a temporary one.
    /// </summary>
    internal static string? DataFolderOf(LaunchOptions launch) => launch switch
    {
        { DataFolder: { } given } => given,
        { IsHeadless: true } => null,
        { Scene: not null } => Path.Combine(WindowHost.UserDataFolder, "scenes"),
        _ => WindowHost.UserDataFolder,
    };

    /// <summary>Tells why the game cannot run: on the console, and in a message box unless a script is playing.</summary>
    /// <param name="russian">
    /// For the box on a Russian system, because the game's own texts are not loaded yet. The reason stays below it: the plainest box of Linux has no
    /// Cyrillic letters.
    /// </param>
    private static int Refuse(LaunchOptions launch, int exitCode, string reason, string russian)
    {
        Console.Error.WriteLine(reason);
        if (!launch.IsHeadless && launch.Input == null)
            MessageBox.ShowError(Application.Language == SystemLanguage.Russian ? $"{russian}\n\n{reason}" : reason);
        return exitCode;
    }

    private static int Play(LaunchOptions launch, HostOptions setup)
    {
        var errors = new ErrorLines();
        var options = setup with
        {
            FirstScene = launch.Scene ?? setup.FirstScene,
            Seed = launch.Seed ?? setup.Seed,
            Width = launch.Size?.Width ?? setup.Width,
            Height = launch.Size?.Height ?? setup.Height,
            WideSize = launch.Size ?? GameSetup.WideSize,
            Draw = launch.Screenshot != null || launch.Input != null,
            SoundFile = launch.Sound,
        };

        int exitCode = launch.IsHeadless ? RunHeadless(launch, options) : RunInWindow(launch, options);
        if (launch.FailsOnErrors && errors.Repeat(Console.Error) && exitCode == ExitCodes.Success)
            exitCode = ExitCodes.Errors;
        return exitCode;
    }

    private static int RunInWindow(LaunchOptions launch, HostOptions options)
    {
        using var host = new WindowHost(options);
        var script = launch.Input == null ? null : new InputScript(launch.Input, host.Input, host.SaveScreenshot);
        int code = host.Run(launch.Frames, script == null ? null : script.Step);
        if (launch.Screenshot != null)
            SaveScreenshot(launch.Screenshot, host.SaveScreenshot);
        return code;
    }

    private static int RunHeadless(LaunchOptions launch, HostOptions options)
    {
        using var host = new HeadlessHost(options);
        var script = launch.Input == null ? null : new InputScript(launch.Input, host.Input, host.SaveScreenshot);
        for (int frame = 1; !host.HasQuit && !(frame > launch.Frames); frame++)
        {
            bool mayBeLast = launch.Frames == null || frame == launch.Frames || script != null;
            host.IsDrawing = script?.NeedsPicture == true || (launch.Screenshot != null && mayBeLast);
            host.Step();
            script?.Step();
        }

        int code = host.Quit();
        if (launch.Screenshot != null)
            SaveScreenshot(launch.Screenshot, host.SaveScreenshot);
        return code;
    }

    private static void SaveScreenshot(string path, Action<string> save)
    {
        try
        {
            save(path);
            if (IsOneColour(path))
                EngineConsole.Error($"The picture '{path}' has one colour only.");
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException or ArgumentException)
        {
            EngineConsole.Error($"The picture cannot be saved in '{path}': {failure.Message}");
        }
    }

    private static bool IsOneColour(string path)
    {
        using var picture = SKBitmap.Decode(path);
        return picture == null || !picture.Pixels.AsSpan().ContainsAnyExcept(picture.Pixels[0]);
    }
}
