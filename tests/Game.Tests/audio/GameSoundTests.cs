/*
 * Runs the game without a screen and judges its sound by what comes out: the level of AudioOutput,
 * the state of the music source or a recorded file. IsHeard steps the game until a frame is
 * audible, so tests first silence whatever else could play. Tests about stored settings launch the
 * game twice on one folder, and the first game must be disposed before the second starts. TrackOf
 * takes the names of the two music pieces from the content tables, so they follow the content.
 */
using System.Numerics;
using AudioModule;
using GameSettingsCommon;
using ObrelEngine;
using Quarn.ContentBuilder;
using Quarn.Game.Tests.Builder;
using Quarn.Game.Tests.Content;
using Quarn.Game.Tests.Level;
using QuarnGameBase;

namespace Quarn.Game.Tests.Audio;

public sealed class GameSoundTests : IDisposable
{
    /// <summary>
    /// Serves both as the name of the playing clip and as the name of the bundle and its wav file.
    /// The lookup fails unless exactly one row has the title.
    /// </summary>
    private static readonly string CalmTrack = TrackOf("calm");
    private static readonly string StormTrack = TrackOf("storm");

    /// <summary>
    /// The test framework creates a new instance for each case, so a folder is shared by the
    /// launches within one case but not between cases.
    /// </summary>
    private readonly string folder = Directory.CreateTempSubdirectory("quarn-sound-").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void TheMusicFollowsTheLevelAlsoWhenItEndsDuringAFade()
    {
        using var game = Playthrough.AtStartOf(level: 1);
        var music = game.Service<MusicController>().MusicSource;
        AssertPlays(CalmTrack);
        game.Click("Play");
        Assert.Equal(2, AudioOutput.VoicesInUse);
        game.WaitUntil(() => game.Quest == 22, seconds: 45);
        AssertPlays(StormTrack);

        // Moves the quest on and removes the enemies together with the timers that would bring new
        // ones, so that the calm piece returns.
        game.Service<QuestManager>().TryActivateNextQuest();
        game.Service<EnemySpawnManager>().StopSpawnTimers();
        game.Service<QuarnMobsManager>().ReleaseAllMobs();
        AssertPlays(CalmTrack);
        // Waits for the moment when the storm piece has just taken over. Its fade is still near 0,
        // so the win window below opens in the middle of a change.
        game.WaitUntil(() => music.Clip!.Name == StormTrack, seconds: 35);
        Assert.InRange(music.Fade, 0, 0.2f);
        game.Service<QuarnPrototypeToSharedBridge>().ShowWinWindow();
        // The win window stops the game's time, yet the calm piece must reach full fade, so the
        // fade cannot depend on scaled time.
        AssertPlays(CalmTrack);
        Assert.Equal(0, Time.Scale);

        void AssertPlays(string track)
        {
            // Long enough for a whole change of music; afterwards the new piece must be at full
            // volume and no longer fading.
            game.Wait(2.1f);
            Assert.Equal((track, true, 1f, 1f), (music.Clip?.Name, music.IsPlaying, music.Volume, music.Fade));
        }
    }

    /// <summary>
    /// A click names the side that the switch shows at that moment: "Music/On" turns the music off.
    /// Since AllSound shows On only while both others do, "Music/On AllSound/Off" first silences
    /// the music, which turns AllSound to Off, and then switches everything on again.
    /// </summary>
    [Theory]
    [InlineData("Music/On", false, true)]
    [InlineData("Effects/On", true, false)]
    [InlineData("AllSound/On", false, false)]
    [InlineData("AllSound/On Music/Off", true, false)]
    [InlineData("AllSound/On Effects/Off", false, true)]
    [InlineData("AllSound/On Effects/Off Music/Off", true, true)]
    [InlineData("Music/On AllSound/Off", true, true)]
    public void WhatWasHeardBeforeARestartIsHeardAndShownAfterIt(string clicks, bool hasMusic, bool hasEffects)
    {
        // The second round clicks no switches: it starts the game again on the same folder and
        // must find what the first round left. The terms are accepted only in the first round, as
        // that is stored too.
        foreach (var switches in (string[][])[clicks.Split(' '), []])
        {
            using var game = new Playthrough(folder);
            if (switches.Length > 0)
                game.AcceptTerms();
            game.Click("Play");
            game.Click("Settings");
            foreach (var name in switches)
                game.Host.ClickWhenStill($"Switches/{name}");
            game.Wait(1);

            Assert.Equal((hasMusic && hasEffects, hasMusic, hasEffects), (ShowsOn("AllSound"), ShowsOn("Music"), ShowsOn("Effects")));

            // A piece may begin with a rest.
            Assert.Equal(hasMusic, IsHeard(game.Host, frames: hasMusic ? 600 : 60));
            // With the music stopped, the click on Close is what can still be heard, so the next
            // check is about effects alone.
            game.Service<AudioManager>().StopMusic(0);
            game.Wait(0.1f);
            game.Click("Close");
            Assert.Equal(hasEffects, IsHeard(game.Host, frames: 30));
            Assert.Empty(GameRun.Errors());
        }

        static bool ShowsOn(string name) => Scenes.Find($"Switches/{name}/On") is not null;
    }

    [Theory]
    [InlineData("a swallowed thing")]
    [InlineData("a swallowed enemy")]
    [InlineData("a payment")]
    [InlineData("a base in danger that is out of sight")]
    [InlineData("a win")]
    public void WhatHappensInALevelIsHeard(string moment)
    {
        using var game = Playthrough.In(level: 1);
        // Music would make every later check succeed, so it is muted, and the silence is verified
        // before the moment under test.
        game.Service<GameSettingsManager>().SetValue(AudioGameSettings.MusicVolume, 0f);
        game.ClearLevel();
        game.Wait(1);
        Assert.False(IsHeard(game.Host, frames: 60));
        switch (moment)
        {
            case "a swallowed thing":
                game.Objects().AllResources[0].TryGather();
                break;
            case "a swallowed enemy":
                // The enemy appears right at the pit and does not think, so it cannot walk away
                // before it is swallowed.
                game.Spawn(game.Pit.Transform.Position, thinks: false).RewardValue = 1;
                break;
            case "a payment":
                // The plot is made visible and the pit put on it, with one unit in hand to pay.
                game.Give(Playthrough.Moss, 1);
                game.Plot(201).Hierarchy.SceneObject.SetActive(true);
                game.PutPitAt(game.Plot(201).Position);
                break;
            case "a win":
                game.Win();
                break;
            default:
                game.Base.SetDamage(game.Base.MaxDurability - 5);
                // The pit moves 30 units away to take the base out of sight. The projectile starts
                // one unit from the base at speed 10, so it arrives after about a tenth of a
                // second, well within the 120 frames.
                game.PutPitAt(game.Base.Transform.Position - new Vector3(0, 0, 30));
                game.Service<ProjectileModule>().SpawnEnemyProjectile(game.Base.Transform.Position + Vector3.UnitX, game.Base, damage: 1, projectileSpeed: 10);
                break;
        }

        Assert.True(IsHeard(game.Host, frames: 120));
    }

    [Fact]
    public void VibrationStaysOnWhateverIsAskedOrStored()
    {
        using (var game = new Playthrough(folder))
        {
            game.AcceptTerms();
            game.WaitFor("Play");
            var settings = game.Service<GameSettingsManager>();
            Assert.Throws<ArgumentException>(() => settings.SetValue(VibrationGameSettings.Vibration, false));
            Assert.True(LocalData.GetValueSafe("gs_vibration", true));
            // Writes past the settings manager, which has just refused the value, to show that a
            // stored false has no effect either.
            LocalData.SetValue("gs_vibration", false);
            settings.SetValue(AudioGameSettings.MusicVolume, 0.25f);
        }

        using var next = new Playthrough(folder);
        next.WaitFor("Play");
        // The volume of 0.25 proves that the second game did read the stored settings, so
        // vibration is on in spite of them and not for lack of them.
        Assert.Equal((true, 0.25f), (IHapticController.Enabled, next.Service<AudioManager>().MusicVolume));
    }

    [Fact]
    public void ADamagedTrackIsOneLineAndTheGameGoesOn()
    {
        // An Installation is used directly because the package has to be changed before the game
        // starts; the inner using completes the bundle by then.
        using var game = new Installation();
        using (var bundle = new AssetBundleWriter(Installation.Bundle(game.Package, "sound", CalmTrack)))
            bundle.Add($"{CalmTrack}.wav", WavFile.Write(new float[1000], 32000, channels: 1)[..500]);
        var lines = new List<string>();
        game.Start();
        // Ordinary log lines are dropped; only warnings and worse are collected.
        EngineConsole.Received += (text, _, kind) => lines.AddRange(kind == LogKind.Log ? [] : [text]);
        game.Host.StepUntilPlaying();
        Assert.False(IsHeard(game.Host, frames: 60));
        game.Host.ClickWhenStill("Play");

        // The click is audible although the piece was not, so one bad file does not silence the
        // rest.
        Assert.True(IsHeard(game.Host, frames: 30));
        Assert.Single(lines, line => line.StartsWith($"'{CalmTrack}.wav'") && line.Contains("cut short"));
    }

    [Fact]
    public void TwoRunsWithOneSeedSoundTheSame()
    {
        Assert.Equal(Record("first.wav"), Record("second.wav"));

        byte[] Record(string name)
        {
            var file = Path.Combine(folder, name);
            // The host must be disposed before the file is read, so that the recording is
            // complete.
            using (var host = new HeadlessHost(GameSetup.Options with { Seed = 7, SoundFile = file }))
            {
                host.StepUntilPlaying();
                for (var i = 0; i < 9; i++)
                {
                    Installation.Service<AudioManager>().PlaySound(new SoundArgs(1));
                    host.Step(10);
                }
            }

            // From the end: how long the start takes is up to the disk.
            return File.ReadAllBytes(file)[^250_000..];
        }
    }

    /// <summary>The name of a piece's file.</summary>
    private static string TrackOf(string title) =>
        new Sources(new ContentCopy().Files).Tables.Rows("music").Single(row => row["tech_title"] == title).Link("sound")!["bundle"];

    /// <summary>
    /// Stops at the first audible frame, so the game moves on by at most the given number of
    /// frames, and by all of them only when it stays silent.
    /// </summary>
    private static bool IsHeard(HeadlessHost host, int frames) => Enumerable.Range(0, frames).Any(_ =>
    {
        host.Step();
        return AudioOutput.Level > 0;
    });
}
