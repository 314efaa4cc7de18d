/*
 * Checks what the player sees of a fight: the bar over an enemy, the numbers of the damage, and
 * the alarms on the base's bar and marker. The tests cause damage directly and then compare sizes,
 * colours and positions after exact times, as the timing is part of what they check. Three of them
 * play a real level; the one for the presets builds a bare host without a scene and shows a single
 * number.
 */
using System.Numerics;
using DynamicTweenAnimations;
using QuarnBuildingModule;
using QuarnGameUI;
using static Quarn.Game.Tests.Playthrough;

namespace Quarn.Game.Tests.Level;

/// <summary>Bars, numbers, and the warnings before a defeat.</summary>
public sealed class BattleDisplayTests
{
    [Fact]
    public void AnEnemysBarShowsTheShareOfItsHealthAtAnySizeAndFadesAfterTheLastHit()
    {
        using var game = In(level: 1);
        var enemy = game.Spawn(new Vector3(0, 0, -3), level: 3, thinks: false);
        enemy.SetDamage(1);
        var bar = enemy.Hierarchy.SceneObject.GetComponentInChildren<HPBillboardHierarchy>()!;
        // The front part jumps to the new health at once, while the middle part follows later. Its
        // size is kept here as the share before the second hit.
        var first = bar.foreground.Size.X;
        game.Wait(0.3f); // the first loss still drains away
        enemy.SetDamage(enemy.Health - 9);
        // The second hit leaves 9 health. The middle part must stand at the share before that hit,
        // although the drain of the first was still running.
        Assert.Equal((first, 9f / enemy.MaxHealth), (bar.midground.Size.X, bar.foreground.Size.X));
        Assert.Equal(1, bar.Transform.WorldScale.Y, 0.001f);

        // The times count from the last hit: after 3.6 s the bar is still fully visible and the
        // middle part has caught up, after 4.3 s it is gone.
        game.Wait(3.6f);
        Assert.Equal(1, bar.background.Color.A);
        Assert.Equal(bar.foreground.Size.X, bar.midground.Size.X, 0.001f);
        game.Wait(0.7f);
        Assert.Equal((0, 0), (bar.background.Color.A, bar.foreground.Color.A));
    }

    [Fact]
    public void NumbersKeepTheirSizeOnTheScreenWhenThePitGrows()
    {
        using var game = In(level: 1);
        var enemy = game.Spawn(new Vector3(6, 0, -3), level: 3, thinks: false);
        var small = PixelsPerUnitOfANumber();
        // Five awards lift the pit to level 6, which draws the camera back; the wait lets it
        // arrive before the second number is measured.
        for (var level = 1; level < 6; level++)
            game.Pit.AddPoints(999);
        game.Wait(4);
        Assert.InRange(PixelsPerUnitOfANumber() / small, 0.98f, 1.02f);

        float PixelsPerUnitOfANumber()
        {
            enemy.SetDamage(1);
            var container = Scenes.Find("DamageLabelContainer")!.Transform;
            // The length on the screen of one upright unit of the label, which holds both the
            // camera's distance and the label's scale.
            return Vector3.Distance(Camera.Main!.WorldToScreen(container.TransformPoint(Vector3.UnitY)), Camera.Main.WorldToScreen(container.Position));
        }
    }

    /// <summary>The coded tween has risen to 1.1 and doubled its size after 0.7 s.</summary>
    [Theory]
    [InlineData("""
        {
          "keyframes": [{ "name": "top", "moment": 0.7 }],
          "tweens": [{ "valueName": "localPosition", "y": 3, "durationKey": "top" }, { "valueName": "scale", "y": 4, "durationKey": "top" }]
        }
        """, 3, 4, 0)]
    [InlineData("""{ "tweens": [{ "valueName": "localPosition", "y": -7, "duration": 1 }] }""", -4.9f, 1, 0)]
    [InlineData("""{ "tweens": [] }""", 1.1f, 2, 0)]
    [InlineData("""{ "tweens": [{ """, 1.1f, 2, 1)]
    [InlineData("""{ "tweens": [{ "ease": "Wobbly" }] }""", 1.1f, 2, 1)]
    [InlineData("""{ "tweens": [{ "hierarchy": "Nobody", "alpha": 0 }] }""", 1.1f, 2, 1)]
    [InlineData("""{ "tweens": [{ "alpha": 0, "start": "NaN" }] }""", 1.1f, 2, 1)]
    [InlineData("[1, 2]", 1.1f, 2, 1)]
    public void WithTheSwitchANumberFollowsThePresetOrElseTheCodedTweenAndReturnsToItsPool(string preset, float height, float scale, int reported)
    {
        var texts = new Dictionary<string, string> { [DamageLabel.PresetName] = preset };
        using var host = new HeadlessHost(GameSetup.Options with { FirstScene = null, Texts = texts });
        var reports = LevelSteps.Reports();
        // Without this switch the preset in the texts would not be used.
        DynamicTweenConstructorDeveloperSettings.reloadTween = true;
        var pool = new RentPool<DamageLabel>(() => new DamageLabel(), 0);
        new HPBillboard(EngineObject.Instantiate(Resources.Load<HPBillboardHierarchy>(HpBarComponent.TemplateName)!), pool).ShowDamage(2.5f, crit: false, isBoss: false);
        var container = Scenes.Find("DamageLabelContainer")!;
        var number = container.GetComponentInChildren<Label>()!;

        // 42 frames at 60 a second are the 0.7 s for which the expected values hold.
        host.Step(42);
        Assert.Equal(("2", reported), (number.Text, reports.Count));
        Assert.Equal(height, number.Transform.LocalPosition.Y, 0.15f);
        Assert.Equal(scale, number.Transform.LocalScale.Y, 0.05f);
        host.Step(130);
        // An inactive container shows that the number went back to its pool.
        Assert.False(container.ActiveSelf);
    }

    [Fact]
    public void BarAndMarkerWarnOfABaseInDangerWhichSinksBehindTheResultAndTheNextLevelIsCalm()
    {
        using var game = In(level: 1);
        game.Wait(1);
        var calm = Looks();
        game.Base.SetDamage(game.Base.MaxDurability * 2 / 3);
        game.Host.Step(2);
        // Two thirds lost is still calm, though the hit itself jolts both images. Of 300, for
        // example, 100 are left; the next point leaves 99 and must change each image at once,
        // without a frame between.
        Assert.Equal(calm, Looks());
        Assert.All(Alarms(), alarm => Assert.NotEqual(Vector3.One, alarm.jolt.target.LocalScale));
        game.Base.SetDamage(1);
        Assert.All(calm.Zip(Looks()), look => Assert.NotEqual(look.First, look.Second));

        // Taken before the defeat, so that the same plate can be followed as it sinks.
        var top = game.Base.SceneObject.GetComponent<PlatePile>()!.plates[^1];
        game.LoseBase();
        game.Wait(2);
        Assert.InRange(top.Position.Y, 0, 0.5f);

        game.GoOn();
        game.Click("Play");
        game.Wait(1);
        Assert.Equal(calm, Looks());
        Assert.All(Alarms(), alarm => Assert.Equal(Vector3.One, alarm.jolt.target.LocalScale));

        // Looked up anew at each call, so that after the change of level the images now in the
        // scene are compared.
        BaseAlarm[] Alarms() =>
            [Scenes.FindFirst<PlayerBaseHealthBarWidgetHierarchy>()!.Alarm, Scenes.FindFirst<TargetMarkerHierarchy>()!.Alarm!];

        List<(Sprite?, Color)> Looks() => [.. Alarms().SelectMany(alarm => alarm.images).Select(part => (part.image.Sprite, part.image.Color))];
    }
}
