using Quarn.Gallery;

namespace Quarn.Game.Tests;

/// <summary>The whole game, headless, with the content that the build has made.</summary>
internal static class GameRun
{
    private const int LongestLoading = 600;

    /// <param name="scene">None for a test that puts its own objects into an empty scene.</param>
    /// <param name="data">The player's folder; a new one when absent.</param>
    public static HeadlessHost Start(string? scene = "Awake", string? data = null) =>
        new(GallerySetup.Options with { FirstScene = scene, DataFolder = data, Seed = 7, Texts = PinnedRows.With(null) });

    /// <summary>
    /// Steps until the loading screen has gone, and accepts the terms on the way. Fails with the last lines of the console if it never does.
    /// </summary>
    public static void StepUntilPlaying(this HeadlessHost host)
    {
        host.StepUntil(() => IsPlaying() || AsksForConsent(), LongestLoading);
        if (AsksForConsent())
        {
            host.ClickWhenStill("Consent/Sheet/Accept");
            host.ClickWhenStill("Consent/Sheet/Continue");
        }

        Assert.True(host.StepUntil(IsPlaying, LongestLoading), string.Join('\n', Lines()));
    }

    /// <summary>Takes a new game to where a test begins. If that fails, it ends the game: while its host lives, all later tests fail.</summary>
    public static T After<T>(this T game, Action<T> steps) where T : IDisposable
    {
        try
        {
            steps(game);
            return game;
        }
        catch
        {
            game.Dispose();
            throw;
        }
    }

    public static bool AsksForConsent() => Scenes.Find("Consent") is not null;

    public static bool IsPlaying() =>
        !LoadingStatusChangedEvent.IsLoading && Context.root is { disposed: false } root && root.TryFindContext("Level", out _);

    public static IEnumerable<string> Lines() => EngineConsole.RecentLines().Select(line => line.Text);

    /// <summary>Those of the client's log, too, whatever sink has written them.</summary>
    public static IEnumerable<string> Errors() =>
        EngineConsole.RecentLines()
            .Where(line => line.Kind is not (LogKind.Log or LogKind.Warning) || line.Text.StartsWith("[Error]"))
            .Select(line => line.Text);
}
