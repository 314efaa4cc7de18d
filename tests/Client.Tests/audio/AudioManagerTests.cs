/*
 * Plays sounds and music through an AudioManager in a test game whose content tables and clip
 * bundles are made up here, then steps the game and reads the output level. The constructor ships
 * the bundles and adds the manager; the tests await Load before they play anything, apart from
 * scripts that begin with "early". Hear is both clock and ear: a reading also moves the game on,
 * so expected levels depend on the order of calls.
 */
using AudioModule;
using Quarn.Client.Tests.Content;

namespace Quarn.Client.Tests.Audio;

/// <summary>Each clip is a steady level for one second, so the level that is heard tells what plays and how loud.</summary>
public sealed class AudioManagerTests : IDisposable
{
    /// <summary>
    /// The id sets the level: clip 1 sounds at 10 hundredths of full scale, 2 at 20, 3 at 30.
    /// Damaged has a truncated file, WithoutBundle a row with no bundle name, and Missing no row at
    /// all.
    /// </summary>
    private const int Low = 1, Middle = 2, High = 3, Damaged = 4, WithoutBundle = 5, Missing = 9;
    /// <summary>
    /// Group ids, in a number range of their own. Three mixes good clips with a missing one, Broken
    /// a damaged with a good one, and Nowhere has nothing that can play.
    /// </summary>
    private const int Three = 1, Alone = 2, AlonePerSource = 3, Free = 4, Broken = 5, Nowhere = 6;

    private readonly AssetGame game = new(new()
    {
        ["sound"] = [.. Enumerable.Range(Low, WithoutBundle).Select(id => Row(("id", id), ("bundle", id == WithoutBundle ? "" : $"{id}.qbundle")))],
        ["music"] = [.. Enumerable.Range(Low, WithoutBundle).Select(id => Row(("id", id), ("sound", id)))],
        ["sound_groups"] =
        [
            .. new[] { Three, Free, Nowhere }.Select(id => Row(("id", id))),
            .. new[] { Alone, Broken }.Select(id => Row(("id", id), ("avoid_overlay", 1))),
            Row(("id", AlonePerSource), ("avoid_overlay", 1), ("same_source_avoidance", 1)),
        ],
        ["sound_groups_sounds"] =
        [
            .. new (int Group, int Sound)[]
            {
                (Three, Low), (Three, Missing), (Three, Middle), (Three, High), (Alone, Low), (AlonePerSource, Low), (Free, Middle),
                (Broken, Damaged), (Broken, High), (Nowhere, Missing), (Nowhere, WithoutBundle),
            }.Select((link, i) => Row(("id", i + 1), ("sound_group", link.Group), ("sound", link.Sound))),
        ],
    });

    private readonly AudioManager audio;

    public AudioManagerTests()
    {
        // 48000 samples at 48000 per second make the one-second clip. The damaged one keeps just
        // the first 100 bytes of its file.
        for (var id = Low; id <= Damaged; id++)
        {
            var file = WavFile.Write([.. Enumerable.Repeat(id / 10f, 48000)], 48000, channels: 1);
            game.Ship($"{SoundEntry.BUNDLE_PATH}{id}.qbundle", AssetGame.Bundle(bundle => bundle.Add("clip.wav", id == Damaged ? file[..100] : file)));
        }

        audio = game.Context.shared.Add<AudioManager>();
        // Fades and clips have to run on although the time scale is 0.
        Time.Scale = 0;
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void NoClipComesAgainBeforeAllHaveBeenHeard()
    {
        game.Await(audio.Load);
        // Twelve draws are four passes of three, and each pass must hold all three levels. The
        // group's missing clip must not use up a turn.
        var heard = Enumerable.Range(0, 12).Select(_ => HearAlone(Three)).ToList();
        Assert.All(heard.Chunk(3), pass => Assert.Equal([10, 20, 30], pass.Order()));
    }

    [Fact]
    public void WhatCannotBeLoadedIsSilentAndBlocksNothing()
    {
        game.Await(audio.Load);
        Assert.Null(audio.PlaySound(new SoundArgs(Nowhere)));

        // Of three draws in a row one at least is the good clip, and only that one blocks the group.
        for (var pass = 0; pass < 4; pass++)
        {
            // Once the good clip plays, later draws are refused because the group avoids overlap,
            // so the level is 30 and does not double to 60.
            for (var draw = 0; draw < 3; draw++)
                audio.PlaySound(new SoundArgs(Broken));
            Assert.Equal(30, Hear());
            Hear(1);
        }
    }

    [Theory]
    [InlineData(Free, "aa--", 4)]
    [InlineData(Alone, "ab--", 1)]
    [InlineData(AlonePerSource, "aab", 2)]
    [InlineData(AlonePerSource, "a--", 3)]
    public void AGroupRefusesToOverlapForAsLongAsItsClipLasts(int group, string sources, int played)
    {
        game.Await(audio.Load);
        var objects = new Dictionary<char, object?> { ['a'] = new(), ['b'] = new(), ['-'] = null };
        // The second round shows that the group is free again once its clips have ended.
        for (var round = 0; round < 2; round++)
        {
            foreach (var source in sources)
            {
                audio.PlaySound(new SoundArgs(group) { sourceObject = objects[source] });
                Hear(0.2f);
            }

            // At most 0.8 seconds have passed since the first clip began, so all that were started
            // still sound. In "aab" the second a is refused and b is not, which makes 2.
            Assert.Equal(played, AudioOutput.VoicesInUse);
            Assert.Equal(0, Hear(1));
        }
    }

    /// <param name="script">Actions, seconds to wait, and "=N" for the level that has to be heard. The player's volumes are at a half.</param>
    [Theory]
    // Music: through silence, at once when there is none, not again when it is the current one.
    [InlineData("music 1 2; =5; music 3 2; 0.46; =2.5; 0.46; =0; 0.46; =7.5; 0.6; =15; music 3 2; 1; =15; music 2 0; =10")]
    [InlineData("music 3 0; stop music 2; 1; =7.5; 1.1; =0; music 3 2; =15")]
    [InlineData("music 3 0; stop music 2; 1; stop music 2; =0; 3; music 3 0; =15")]
    [InlineData("music 3 0; stop music 2; 1; music 2 2; =10; 2; =10")]
    [InlineData("music 3 0; music 2 2; 0.5; stop music 0; =0; 3; =0; music 1 2; =5")]
    [InlineData("music 3 0; music 2 2; 0.5; music 1 2; 2.1; =5")]
    [InlineData("music 3 0; music 4 2; 1; =15; music 5 0; =15")]
    // A track that arrives late.
    [InlineData("early; music 1 2; music 3 2; load; =15")]
    [InlineData("early; music 3 2; stop music 1; load; =0")]
    [InlineData("early; ambient 1; load; =10; ambient 2; =20; stop ambient; =0")]
    [InlineData("early; ambient 1; stop ambient; load; =0")]
    // The shared source.
    [InlineData("loop 4; sound 2; =15; 2; =10; stop 2 0; =0")]
    [InlineData("loop 4; stop 4 2; 1; =5; stop 2 2; =0; 3; sound 4; =10")]
    [InlineData("loop 4; stop 4 2; 1; loop 2; =5; 3; =5")]
    // Sources of their own.
    [InlineData("own 2; =10; own 2; =10; 1; own 2; =10; stop 2 0; =0")]
    [InlineData("own 4; =20; own 4; =20; loop 2; stop 4 1; 0.5; =15; 0.6; =5; stop 4 0; =0; sound 4; =10")]
    public void FadesNeverCostThePlayersVolume(string script)
    {
        (audio.MusicVolume, audio.SoundVolume) = (0.5f, 0.5f);
        if (!script.StartsWith("early"))
            game.Await(audio.Load);
        foreach (var step in script.Split("; "))
        {
            // "music 3 2" gives 3 and 2, "=2.5" gives 2.5. The first number is the id for steps
            // that play something, but the duration for "stop music 2", which ignores args.
            var numbers = step.Split(' ', '=').Where(word => word is [>= '0' and <= '9', ..]).Select(word => float.Parse(word, System.Globalization.CultureInfo.InvariantCulture)).ToArray();
            var args = new SoundArgs((int)numbers.FirstOrDefault());
            // Stripping trailing digits, dots and spaces leaves the verb; "0.46" becomes empty and
            // means a wait. An "=" step takes 0.04 seconds itself, so 0.46 and the check make half
            // a second. In the first script music 1 falls from 5 to 2.5 in that time and to 0 in
            // another, the first half of a 2-second change.
            Action action = step.TrimEnd("0123456789. ".ToCharArray()) switch
            {
                "" => () => Hear(numbers[0]),
                "=" => () => Assert.Equal(numbers[0], Hear(), tolerance: 0.9f),
                "early" => () => Hear(),
                "load" => () => game.Await(audio.Load),
                "music" => () => audio.PlayMusic(args, numbers[1]),
                "stop music" => () => audio.StopMusic(numbers[0]),
                "ambient" => () => audio.PlayAmbient(args),
                "stop ambient" => audio.StopAmbient,
                "sound" => () => audio.PlaySound(args),
                "loop" => () => audio.PlaySound(new SoundArgs(args.id) { loop = true }),
                "own" => () => audio.PlaySound(new SoundArgs(args.id) { loop = true, createSource = true }),
                "stop" => () => audio.StopSound(new SoundArgs(args.id) { transitionDuration = numbers[1], destroyOnComplete = true }),
                _ => throw new ArgumentException(step),
            };
            action();
        }

        Assert.Equal((0.5f, 0.5f), (audio.MusicVolume, audio.SoundVolume));
        // This holds even for a script that ends with a loop still playing.
        Assert.Null(Scenes.Find("SoundControllerForLoop"));
        Assert.Empty(game.Reports);
    }

    private static Dictionary<string, object> Row(params (string Key, object Value)[] cells) => cells.ToDictionary();

    private int HearAlone(int group)
    {
        // Longer than a clip, so that what was played before has ended.
        Hear(1.1f);
        audio.PlaySound(new SoundArgs(group));
        return (int)MathF.Round(Hear());
    }

    /// <summary>In hundredths of full scale.</summary>
    private float Hear(float seconds = 0.04f)
    {
        // One step is 0.01 seconds, so the default makes 4. Rounding keeps a product just below a
        // whole number from losing a step.
        game.Host.Step((int)MathF.Round(seconds * 100), 0.01f);
        return MathF.Round(AudioOutput.Level * 100, 1);
    }
}
