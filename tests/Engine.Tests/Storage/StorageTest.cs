/*
 * Gives storage tests a temporary folder and a restart without a new process: the static state of
 * the engine's storage is reset and the data folder set again. Delivered does the host's part by
 * pumping Background until a task ends.
 */
using System.Diagnostics;

namespace Quarn.Engine.Tests.Storage;

/// <summary>A data folder of its own, and the engine's storage as after a start.</summary>
public abstract class StorageTest : IDisposable
{
    protected StorageTest()
    {
        Restart();
        Background.RunsInDelivery = true;
    }

    protected string Folder { get; } = Directory.CreateTempSubdirectory("quarn-test-").FullName;

    public virtual void Dispose()
    {
        Forget();
        Directory.Delete(Folder, recursive: true);
    }

    protected void Restart()
    {
        // Comes first because it also resets DataFolder, which would lose a path set earlier.
        Forget();
        DataFolder.Path = Folder;
    }

    protected static async Task<T> Delivered<T>(Task<T> task)
    {
        await Delivered((Task)task);
        return await task;
    }

    /// <summary>
    /// Gives up after 20 seconds. The last await rethrows the exception of a failed task, so tests
    /// can expect it.
    /// </summary>
    protected static async Task Delivered(Task task)
    {
        var waited = Stopwatch.StartNew();
        while (!task.IsCompleted && waited.Elapsed.TotalSeconds < 20)
        {
            Background.Deliver();
            await Task.Yield();
        }
        Assert.True(task.IsCompleted, "The operation never ended.");
        await task;
    }

    private static void Forget()
    {
        EngineConsole.ResetStatics();
        Preferences.ResetStatics();
        SaveStorage.ResetStatics();
        Background.ResetStatics();
        DataFolder.ResetStatics();
    }
}
