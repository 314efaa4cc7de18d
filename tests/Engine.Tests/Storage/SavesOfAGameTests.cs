/*
 * Runs two hosts one after the other on the same data folder, as two starts of one game. The Saver
 * component loads its save in Start and writes in OnQuit, so the second host shows what the first
 * left on disk.
 */
namespace Quarn.Engine.Tests.Storage;

public sealed class SavesOfAGameTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("quarn-test-").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void WhatIsSavedAtQuitIsThereAfterTheNextStart()
    {
        // Leaving the block disposes the host, which makes the components quit. OnQuit is async
        // void and gives no task to wait for, so the host must notice the pending saves itself.
        using (var first = Start())
        {
            new SceneObject("saver").AddComponent<Saver>();
            first.Step();
        }

        using var second = Start();
        var saver = new SceneObject("saver").AddComponent<Saver>();
        second.Step();
        // The load begun in this step is delivered in the next one.
        Assert.Null(saver.Found);
        second.Step();
        Assert.Equal("saved at quit", saver.Found);
        Assert.Equal(1, Preferences.GetInt("quits"));
    }

    [Fact]
    public void TheExitCodeTellsWhenTheLastSaveHasFailed()
    {
        File.WriteAllText(Path.Combine(folder, "saves"), "in the way of the folder");
        using var host = Start();
        _ = SaveStorage.Save("save", "lost");
        // The save fails only while quitting, so the exit code is what reports it.
        Assert.Equal(4, host.Quit());
    }

    private HeadlessHost Start() => new(new HostOptions { GameAssemblies = [typeof(Saver).Assembly], DataFolder = folder });

    private sealed class Saver : Component
    {
        public string? Found { get; private set; }

        protected internal override async void Start()
        {
            Found = await SaveStorage.Load("save");
            Assert.True(MainThread.IsCurrent);
        }

        protected internal override async void OnQuit()
        {
            Preferences.SetInt("quits", Preferences.GetInt("quits") + 1);

            // Each begins when the one before it is on disk, so the host has to wait for the last.
            for (int i = 0; i < 10; i++)
                await SaveStorage.Save("save", $"{i}");
            await SaveStorage.Save("save", "saved at quit");
        }
    }
}
