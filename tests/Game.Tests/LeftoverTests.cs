/*
 * Hands the engine and client assemblies to StaticFields, plays three games one after another in
 * hosts of their own, and then has the fields compared.
 */
using System.Reflection;

namespace Quarn.Game.Tests;

public sealed class LeftoverTests
{
    private static readonly Assembly client = Assembly.Load("Quarn.Client");

    [Fact]
    public void AFinishedGameLeavesNoStaticFieldChanged()
    {
        var fields = new StaticFields(typeof(Component).Assembly, client);
        for (int game = 0; game < 3; game++)
            PlayTwice();
        fields.AssertUnchanged();
    }

    private static void PlayTwice()
    {
        // Disposed when the method returns, so each game has ended before the next begins or the
        // fields are compared.
        using var host = new HeadlessHost(new HostOptions
        {
            GameAssemblies = [client],
            ContentFolder = Assembly.GetExecutingAssembly().GetCustomAttributes<AssemblyMetadataAttribute>().Single(entry => entry.Key == "ContentFolder").Value,
            FirstScene = "Awake",
        });
        host.Step(30);
        Assert.True(Scenes.FindFirst<Component>(includeInactive: true).Exists());
        // Loading the scene again covers a restart within one host.
        SceneOperation restart = Scenes.Load("Awake", SceneLoadMode.Single);
        Assert.True(host.StepUntil(() => restart.IsDone, 10));
        host.Step(30);
    }
}
