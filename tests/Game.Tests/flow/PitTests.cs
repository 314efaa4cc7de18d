/*
 * Checks the pit in the running game: how it is steered, how it grows, what it swallows, and what
 * it shows or hides around it. Most tests open a level, clear it down to what they need, move the
 * pit by scripted input or by setting its position, and then step frames until the result can be
 * read. OnlyThing and GrowTo prepare the swallowing tests and must run in the order used there,
 * because a newly opened level starts with a pit of level 1.
 */
using System.Numerics;
using ObjectsInteractionsModule;
using Quarn.Game.Tests.Level;
using QuarnGameBase;
using QuarnGameContent;
using static Quarn.Game.Tests.Playthrough;

namespace Quarn.Game.Tests.Flow;

public sealed class PitTests
{
    private static readonly Vector3 Open = Vector3.Zero;

    [Fact]
    public void AllDevicesSteerEquallyFastAtOnceAndThePitStopsShort()
    {
        using var game = In(level: 1);
        game.PutPitAt(Open);
        var player = game.Player;
        // Two of the ways are diagonal on purpose: two axes added without normalising would cover
        // about 4.2 units in the second instead of 3.
        IEnumerable<Scripting.Frame>[] ways =
        [
            player.Hold([KeyCode.D], 1), player.Hold([KeyCode.S, KeyCode.Left], 1), player.Tilt(new Vector2(-1, 1), 1),
            player.Drag(new Vector2(360, 600), new Vector2(660, 500), 1),
        ];
        foreach (var way in ways)
        {
            var start = game.PitPlace;
            game.Do(way);
            // A quarter of a second is all the pit gets to come to rest; in the whole second after
            // it, it may drift no more than 0.01.
            game.Wait(0.25f);
            var stop = game.PitPlace;
            Assert.InRange(Vector2.Distance(start, stop), 2.9f, 3.1f);
            game.Wait(1);
            Assert.InRange(Vector2.Distance(stop, game.PitPlace), 0, 0.01f);
        }

        var before = game.PitPlace;
        game.Host.Input.Key(KeyCode.W, true);
        // A single frame must already show movement, so a delay or a slow start in the steering
        // fails here.
        game.Host.Step();
        Assert.True(game.PitPlace.Y > before.Y + 0.005f);
    }

    [Fact]
    public void BehindAWindowThePitDoesNotMove()
    {
        using var game = AtStartOf();
        var start = game.PitPlace;
        game.Do(game.Player.Hold([KeyCode.W], 0.5f));
        game.Do(game.Player.Tilt(Vector2.UnitX, 0.5f));
        game.Do(game.Player.Drag(new Vector2(360, 900), new Vector2(600, 900), 0.5f));
        Assert.Equal(start, game.PitPlace);
    }

    [Theory]
    [InlineData(2, 10)]
    [InlineData(13, 0)] // wider than the level
    public void ThePitStaysInsideItsLevel(float radius, float farthest)
    {
        using var game = AtStartOf();
        // The limits are changed before JumpTo, so that the level is opened with them. With an
        // edge at 12, a radius of 2 stops the centre at 10; a radius of 13 leaves no room at all
        // and keeps the centre at 0.
        var row = game.Service<QuarnLevelsProvider>().CurrentLevel;
        (row.SizeXMin, row.SizeXMax, row.SizeYMin, row.SizeYMax) = (-12, 12, -12, 12);
        game.JumpTo(0);
        game.Click("Play");
        Things().ForEach(thing => thing.SceneObject.SetActive(false));
        game.Pit.SetScale(radius);
        // Ten seconds of diagonal steering at about 3 units a second would cover some 21 units on
        // each axis, so it is the edge that stops the pit.
        game.Do(game.Player.Hold([KeyCode.D, KeyCode.W], 10));
        Assert.Equal(farthest, game.PitPlace.X, 0.001f);
        Assert.Equal(farthest, game.PitPlace.Y, 0.001f);
    }

    /// <summary>
    /// The rows show the rules of the count. Level 1 needs 12 points, so 11 are one short. 5 + 5 +
    /// 5 reaches it, and as the surplus is lost the following 15 stay below the 16 of level 2. A
    /// loss stops at zero: 5 - 9 gives 0, then 12 and 16 fill one level each, while a count of -4
    /// would end at level 2.
    /// </summary>
    [Theory]
    [InlineData(new[] { 11 }, 1, 1f, 3f)]
    [InlineData(new[] { 5, 5, 5, 15 }, 2, 1.2f, 3.25f)] // the 3 too many are lost
    [InlineData(new[] { 5, -9, 12, 16 }, 3, 1.5f, 3.6f)]
    public void PointsAreShownAndLetThePitGrowAndHurryAndTheCameraDrawBack(int[] awards, int level, float radius, float speed)
    {
        using var game = In();
        Things().ForEach(thing => thing.SceneObject.SetActive(false));
        foreach (var points in awards)
            game.Pit.AddPoints(points);
        game.Wait(1);
        Assert.Equal(level, game.Pit.Level);
        Assert.Equal(radius, game.Pit.QuarnScale, 0.001f);
        // The camera's distance follows the radius: 28 units at a radius of 1, and 36 at 1.5.
        Assert.Equal(12 + 16 * radius, Vector3.Distance(Camera.Main!.Transform.Position, game.Pit.Transform.Position), 0.01f);
        var texts = new List<Label>();
        Scenes.FindAll(texts);
        Assert.Contains(texts, text => text.Text == $"+{awards[0]}");
        Assert.Equal(level - 1, texts.Count(text => text.Text == Localisation.Get("Quarn_SizeUp")));

        var start = game.PitPlace;
        game.Do(game.Player.Hold([KeyCode.D], 1));
        game.Wait(1);
        Assert.Equal(speed, Vector2.Distance(start, game.PitPlace), 0.1f);
    }

    [Fact]
    public void ThePitGrowsUpToItsLastRow()
    {
        using var game = In();
        var rows = game.Permanent.content!.GetMap<QuarnPlayerLevelSettingsEntry>().Values.ToArray();
        // This gives one award more than there are rows, each far above any need. The extra one
        // must change nothing, and the sums must not overflow.
        for (var i = 0; i <= rows.Length; i++)
            game.Pit.AddPoints(int.MaxValue / 2);
        game.Wait(1);
        // At the last level the size is that of the last row but one, so the row index runs behind
        // the level.
        Assert.Equal((rows.Length, rows[^2].Scale), (game.Pit.Level, game.Pit.QuarnScale));
    }

    /// <summary>The pit comes at full speed, and stops a little beside the middle.</summary>
    [Theory]
    [InlineData(0, 1, true)]
    [InlineData(0, 6, true)]
    [InlineData(2, 2, false)]
    [InlineData(2, 3, true)]
    [InlineData(5, 3, true)]
    [InlineData(3, 4, false)]
    [InlineData(3, 5, true)]
    [InlineData(6, 5, true)]
    public void WhatFitsFallsAndTheRestStays(int resource, int pitLevel, bool falls)
    {
        using var game = In(level: 1);
        var thing = OnlyThing(game, resource, pitLevel);
        var highest = thing.Transform.Position.Y;
        game.Pit.Transform.Position = Open + new Vector3(-7, 0, 0.1f);
        foreach (var _ in game.Player.SteerTo(new Vector2(Open.X, Open.Z + 0.1f)).Concat(Scripting.ScriptedPlayer.Wait(3)))
        {
            game.Host.Step();
            // The height is taken in each frame, because a thing thrown up by the rim could be
            // down again by the end.
            highest = Math.Max(highest, thing.Transform.Position.Y);
        }

        Assert.Equal(falls ? 1 : 0, game.Service<QuarnMoneyManager>().GetAllResourceValue());
        Assert.InRange(highest, 0, 1);
    }

    [Fact]
    public void ASmallThingIsGoneAndPaysSoonAfterThePitHasReachedIt()
    {
        using var game = In(level: 1);
        var thing = OnlyThing(game, resource: 0, pitLevel: 1);
        game.Host.Input.Key(KeyCode.D, true);
        // At level 1 the radius is 1, so from here on the rim has reached the middle of the thing.
        // The key stays down, and the pit drives on while the thing falls.
        game.WaitUntil(() => game.PitPlace.X > Open.X - 1);
        game.WaitUntil(() => thing.Renderer.Bounds.Max.Y < 0, seconds: 0.6f);
        game.WaitUntil(() => game.Service<QuarnMoneyManager>().GetAllResourceValue() == 1, seconds: 0.9f);
    }

    [Fact]
    public void AWholeLevelCanBeSwallowedAndNothingShootsUpOrGetsLost()
    {
        using var game = In(level: 2);
        // Without quests and with a base that cannot fall, neither victory nor defeat can end the
        // level before all is swallowed.
        game.Service<QuestManager>().Abort();
        game.Base.IsInvulnerable = true;
        // Listed once at the start, so that things already swallowed still count in the total that
        // the events must reach.
        var things = Things();
        var (collected, highest) = (0, 0f);
        game.Permanent.events.Subscribe<ResourceCollectedGlobalEvent>(() => collected++);
        while (things.Exists(thing => thing.Controller!.IsActive && thing.Transform.Position.Y > 0))
        {
            foreach (var _ in game.Player.Swallow(1))
            {
                game.Host.Step();
                highest = Math.Max(highest, things.Max(thing => thing.Controller!.IsActive ? thing.Transform.Position.Y : 0));
            }
        }

        game.Wait(2);
        Assert.Equal(things.Count, collected);
        Assert.InRange(highest, 0, 0.6f);
    }

    [Fact]
    public void APitThatGrowsWhileItStandsTakesWhatLiesAboveIt()
    {
        using var game = In(level: 1);
        OnlyThing(game, resource: 2, pitLevel: 1);
        game.Pit.Transform.Position = Open;
        game.Wait(3);
        // The pit is not steered, so the thing has to react to the growth alone: resource 2 does
        // not fit before level 3.
        GrowTo(game, 3);
        game.Wait(2);
        Assert.Equal(1, game.Money(Moss));
    }

    [Fact]
    public void WhatHidesThePitTurnsSeeThroughForSoLong()
    {
        using var game = In(level: 1);
        var thing = OnlyThing(game, resource: 3, pitLevel: 1);
        game.Pit.Transform.Position = Open + new Vector3(0, 0, 1);
        game.Host.Step(3);
        Assert.Equal(0.3f, thing.Renderer.Material.Color.A);

        // Moving behind the base tests both directions at once: the thing must be solid again
        // while the base turns see-through.
        game.Pit.Transform.Position = game.Base.Transform.Position + Vector3.UnitZ;
        game.Host.Step(3);
        var baseLook = game.Base.SceneObject.GetComponentInChildren<MeshRenderer>()!;
        Assert.Equal((1, 0.3f), (thing.Renderer.Material.Color.A, baseLook.Material.Color.A));
    }

    [Fact]
    public void TheRimWarnsOfAStrongEnemyUntilThePitCanTakeHim()
    {
        using var game = In();
        var model = game.Spawn(game.Pit.Transform.Position, level: 2, thinks: false);
        // 16 points are just what level 2 asks for. The enemy's fall at the end therefore lifts
        // the pit from 2 to 3, which proves that the reward was paid.
        model.RewardValue = 16;
        game.Host.Step(2);
        Assert.Equal((true, false), (game.Pit._blockView.ActiveSelf, model.IsGrabed));

        game.Pit.AddPoints(999);
        game.Host.Step(2);
        Assert.Equal((false, true), (game.Pit._blockView.ActiveSelf, model.IsGrabed));
        MoveEnemy(new Vector3(5, 0, 0));
        Assert.False(model.IsGrabed);
        MoveEnemy(new Vector3(-5, 0, 0));
        Assert.True(model.IsGrabed);
        MoveEnemy(new Vector3(0, -5, 0));
        Assert.Equal((false, 3), (model.IsAlive, game.Pit.Level));

        void MoveEnemy(Vector3 way)
        {
            model.Transform!.Position += way;
            game.Host.Step(2);
        }
    }

    [Fact]
    public void TheOpeningHasTheOutlineOfTheStamp()
    {
        using var game = In();
        var generator = Scenes.FindFirst<LocationColliderGenerator>()!;
        generator._quarn2DCollider.SetPath(0, [new(1, 0), new(0, 1), new(-1, -1)]);
        generator.UpdateColliders();
        // Path 1 of the floor is the opening; it must have the three corners given to the stamp
        // above.
        Assert.Equal(3, generator._floor2DCollider.GetPath(1).Length);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ALevelInWhichNothingIsSwallowedAllocatesNothing(bool pitMoves)
    {
        using var game = In(level: 1);
        // Eight seconds at 60 frames a second let first-time work such as compiling and filling
        // pools pass before anything is measured.
        for (var i = 0; i < 8 * 60; i++)
            Step(i);

        // The clocks on the screen get a new text once a second.
        var frames = new long[120];
        for (var i = 0; i < frames.Length; i++)
        {
            // The counter covers this thread alone, so work on other threads does not disturb it.
            var before = GC.GetAllocatedBytesForCurrentThread();
            Step(i);
            frames[i] = GC.GetAllocatedBytesForCurrentThread() - before;
        }

        Assert.InRange(frames.Count(bytes => bytes > 0), 0, 4);

        void Step(int frame)
        {
            // The direction turns every ten frames, so the pit is always moving but stays near its
            // start.
            if (pitMoves)
                game.Host.Input.Stick(frame / 10 % 2 == 0 ? Vector2.UnitX : -Vector2.UnitX);
            game.Host.Step();
        }
    }

    /// <summary>Clears the level but for one thing.</summary>
    /// <param name="resource">Its row; 0 for a small one.</param>
    private static ResourceItem OnlyThing(Playthrough game, int resource, int pitLevel)
    {
        // Not every level has each of them.
        for (var level = 0; !Things().Exists(thing => thing.EntryId == resource); level++)
        {
            Assert.True(level < game.LevelCount, $"No level has a thing of quarn_resource {resource}.");
            game.JumpTo(level);
            game.Click("Play");
        }

        var kept = Things().First(thing => thing.EntryId == resource);
        game.ClearLevel();
        kept.SceneObject.SetActive(true);
        // The pit waits 7 units aside while it grows, and the thing is put in the middle only
        // afterwards, so it is not swallowed during the preparation.
        game.Pit.Transform.Position = Open + new Vector3(-7, 0, 0);
        GrowTo(game, pitLevel);
        kept.Transform.Position = Open with { Y = kept.Transform.Position.Y };
        game.Wait(1);
        return kept;
    }

    private static void GrowTo(Playthrough game, int level)
    {
        // One award lifts the pit by one level at most, since the surplus is lost, so 999 is given
        // once per missing level. A pit already above the level fails the assertion.
        for (var grown = game.Pit.Level; grown < level; grown++)
            game.Pit.AddPoints(999);
        Assert.Equal(level, game.Pit.Level);
        game.Wait(1);
    }
}
