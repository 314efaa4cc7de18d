/*
 * Starts the launcher as a child process, with a temporary folder for its data and working
 * directory, and judges it by exit code and printed text. Start and Finish belong together: the
 * first redirects both output streams, the second drains them, waits and disposes the process. Two
 * tests stay in this process and ask for the folder choice and the lock directly. xUnit makes a
 * new instance for each case, so cases share no folder.
 */
using System.Diagnostics;

namespace Quarn.Game.Tests;

/// <summary>The program that players start, in a process of its own.</summary>
public sealed class LauncherTests : IDisposable
{
    private readonly string data = Directory.CreateTempSubdirectory("quarn-").FullName;

    public void Dispose() => Directory.Delete(data, recursive: true);

    [Theory]
    [InlineData("--help", "", 0, "--screenshot")]
    [InlineData("--headless --fly", "", 2, "\"--fly\" is not")]
    [InlineData("--frames many", "", 2, "\"many\" is not")]
    [InlineData("--size --headless", "", 2, "--size needs")]
    [InlineData("--frames 1", "SDL_VIDEO_DRIVER=none", 3, "SDL_VIDEO_DRIVER=offscreen")]
    [InlineData("--headless --frames 1 --screenshot none.png", "SDL_VIDEO_DRIVER=none SDL_EGL_LIBRARY=none", 3, "OpenGL 3.3")]
    public void WhatKeepsTheGameFromRunningIsToldWithoutAStackTrace(string arguments, string variables, int exitCode, string told)
    {
        var (code, output) = Finish(Start(arguments, variables));

        Assert.Contains(told, output);
        // Frames of a .NET stack trace begin with this text.
        Assert.DoesNotContain("   at ", output);
        Assert.Equal(exitCode, code);
    }

    [Fact]
    public void AScreenshotThatCannotBeSavedIsAnErrorAndNoCrash()
    {
        var (code, output) = Finish(Start("--headless --frames 1 --fail-on-errors --screenshot none/last.png"));

        Assert.Contains("The picture cannot be saved in 'none/last.png'", output);
        Assert.Equal(ExitCodes.Errors, code);
    }

    [Fact]
    public void ASecondGameLeavesTheSavesAloneUntilTheFirstIsGoneEvenIfItWasKilled()
    {
        using (var first = Start("--headless"))
        {
            try
            {
                // Blocks until the first game prints a line, which the test takes as the sign that
                // it holds the folder. Without this wait the second game could get there first.
                Assert.NotNull(first.StandardOutput.ReadLine());
                var (code, output) = Finish(Start("--headless --frames 1"));
                Assert.Equal((ExitCodes.AlreadyRunning, "Quarn is already running."), (code, output.Trim()));
            }
            finally
            {
                // A killed process cannot clean up after itself. Waiting for its end keeps the
                // last start from meeting a game that is still going down.
                first.Kill();
                first.WaitForExit();
            }
        }

        Assert.Equal(ExitCodes.Success, Finish(Start("--headless --frames 1")).Code);
    }

    [Fact]
    public void ASceneStaysOutOfThePlayersFolder()
    {
        Assert.Equal(WindowHost.UserDataFolder, FolderOf());
        // A null folder is replaced by the player's own, so null fails here and does not pass as a
        // different folder.
        Assert.NotEqual(WindowHost.UserDataFolder, FolderOf("--scene", "GalleryShop") ?? WindowHost.UserDataFolder);
        Assert.Equal(data, FolderOf("--scene", "GalleryShop", "--data", data));

        static string? FolderOf(params string[] arguments) => Launcher.DataFolderOf(LaunchOptions.Parse(arguments, allowsScene: true, out _)!);
    }

    [Fact]
    public void AFolderThatTakesNoLockFileCountsAsFree()
    {
        string notAFolder = Path.Combine(data, "file");
        File.WriteAllText(notAFolder, "");

        using var taken = DataFolderLock.TryTake(notAFolder);

        Assert.NotNull(taken);
    }

    private static (int Code, string Output) Finish(Process process)
    {
        using (process)
        {
            // Both pipes are read at the same time. If one were read to its end first, a child
            // that fills the other would block, and neither process would go on.
            var errors = process.StandardError.ReadToEndAsync();
            string output = process.StandardOutput.ReadToEnd();
            process.WaitForExit();
            return (process.ExitCode, output + errors.GetAwaiter().GetResult());
        }
    }

    private Process Start(string arguments, string variables = "")
    {
        // Arguments are split at spaces, so none of them can contain one.
        var start = new ProcessStartInfo("dotnet", [typeof(Launcher).Assembly.Location, "--data", data, .. arguments.Split(' ')])
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
            WorkingDirectory = data,
        };
        foreach (string[] variable in variables.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(pair => pair.Split('=')))
            start.Environment[variable[0]] = variable[1];
        return Process.Start(start)!;
    }
}
