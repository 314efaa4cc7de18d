/*
 * Checks the things that lie in a level: where they spawn, when gathering them pays, and what
 * becomes of them when the level ends. Most tests start a game through the Playthrough helpers,
 * place the pit or a thing, let game time pass and then read money and scene objects. One test
 * drives the search for free places on its own, without a game. Gathering pays with a delay, so
 * the waits between the calls are part of what is tested.
 */
using System.Numerics;
using ObjectsInteractionsContentModule;
using ObjectsInteractionsModule;
using QuarnBuildingModule;
using QuarnGameBase;
using QuarnGameContent;
using static Quarn.Game.Tests.Playthrough;

namespace Quarn.Game.Tests.Level;

public sealed class ItemTests
{
    /// <summary>
    /// The layer that makes a thing gatherable in the sensor test; on its first layer it stays
    /// where it lies.
    /// </summary>
    private const int SensorLayer = 12;

    [Fact]
    public void ThingsLieApartFromTheLevelsFirstFrameOnAndStayWhereTheyAre()
    {
        using var game = AtStartOf();
        var places = Array.Empty<Vector3>();
        var levels = game.Service<QuarnLevelsProvider>();
        // Notes the positions at the moment a level reports itself loaded, before the two seconds
        // below, so later movement shows up as a distance. It must be subscribed before the first
        // jump, and each load replaces the array.
        levels.OnLevelLoaded += () => places = [.. game.Objects().AllResources.Select(thing => thing.Transform!.Position)];
        for (var level = 0; level < game.LevelCount; level++)
        {
            game.JumpTo(level);
            Assert.Equal(levels.CurrentLevel.ResourcesToSpawn.Sum(row => row.Amount), places.Length);
            Assert.All(places, place => Assert.Equal(0.4f, place.Y));

            game.Wait(2);
            var built = Scenes.FindFirst<QuarnSceneHierarchy>()!.ExcludedObjects;
            // Zip pairs by index, so this relies on AllResources keeping the order it had when the
            // level was loaded.
            foreach (var (thing, place) in game.Objects().AllResources.Zip(places))
            {
                Assert.InRange(Vector3.Distance(place, thing.Transform!.Position), 0, 0.05f);
                Assert.False(IsBuiltOn(place));
                // A place is at distance 0 from itself, so exactly one match means that no other
                // thing lies within 95% of this one's width.
                Assert.Single(places, other => Vector3.Distance(place, other) < thing.GetBounds().Size.X * 0.95f);
            }

            // Things keep clear of each building up to its edge, whatever its grade.
            var solids = new List<CylinderCollider>();
            Scenes.FindAll(solids, includeInactive: true);
            solids.RemoveAll(solid => solid.SceneObject.GetComponentInParent<BuildingComponent>() is null);
            Assert.All(solids, solid => Assert.True(IsBuiltOn(solid.Transform.Position + solid.Radius * 0.95f * Vector3.UnitX)));

            // The height is replaced by that of the box's centre, so only X and Z decide.
            bool IsBuiltOn(Vector3 place) => built.Any(ground => ground.Bounds.Contains(place with { Y = ground.Bounds.Center.Y }));
        }
    }

    [Fact]
    public void InAnAreaWithoutRoomAThingGoesWhereItOverlapsLeast()
    {
        var places = new FreePlaces(additionalPercent: 50, new RandomSource(1));
        // The box reaches 2 from the middle on X and Z, and 50 percent more makes 3. A range of
        // 2.9 therefore holds no free point: the search returns false, yet still gives a point
        // outside the box itself. A range of 8 has room beyond 3.
        places.Exclude(new Bounds(Vector3.Zero, new Vector3(4, 1, 4)));
        Assert.False(places.TryGetRandomPoint(Vector3.Zero, range: 2.9f, Vector3.Zero, out var crowded));
        Assert.True(MathF.Max(MathF.Abs(crowded.X), MathF.Abs(crowded.Z)) > 2);

        Assert.True(places.TryGetRandomPoint(Vector3.Zero, range: 8, Vector3.Zero, out var free));
        Assert.True(MathF.Max(MathF.Abs(free.X), MathF.Abs(free.Z)) >= 3);
    }

    [Fact]
    public void ThingsWithoutALookAreReportedAndTheOthersLieInTheLevel()
    {
        using var game = AtStartOf();
        // The entry has to change before the jump, because the things are made from it while the
        // level loads.
        game.Permanent.content!.Get<ProductionItemsEntry>(Moss)!.Bundle = "";
        var reports = LevelSteps.Reports();
        game.JumpTo(1);
        Assert.Equal([ProductionItemsEnum.RedSphere], game.Objects().AllResources.Select(thing => thing.Type).Distinct());
        Assert.NotEmpty(reports);

        game.Click("Play");
        game.WaitFor("Settings");
    }

    [Fact]
    public void AThingThatIsReportedTwicePaysOnce()
    {
        using var game = In(level: 1);
        var collected = 0;
        game.Permanent.events.Subscribe<ResourceCollectedGlobalEvent>(() => collected++);
        var thing = game.Objects().AllResources.First(thing => thing.Type == ProductionItemsEnum.RedSphere);

        // Two calls in one frame, one after 0.2 seconds and one after 0.4 must count as a single
        // gathering. No money at 0.2 seconds shows that payment comes later than the call.
        thing.TryGather();
        thing.TryGather();
        game.Wait(0.2f);
        thing.TryGather();
        Assert.Equal(0, game.Money(Ember));

        game.Wait(0.2f);
        thing.TryGather();
        game.Wait(1);
        Assert.Equal((1, 1, 0), (collected, game.Money(Ember), game.Money(Moss)));
        Assert.False(thing.Transform!.SceneObject.ActiveSelf);
    }

    [Fact]
    public void ASwallowedThingIsNeverSeenToRiseAndIsSeenAgainAsAPayment()
    {
        using var game = In(level: 1);
        var thing = game.Objects().AllResources.Last(thing => thing.Type == ProductionItemsEnum.GreenSphere);
        thing.Transform!.Position = game.Pit.Transform.Position + new Vector3(0, 0.4f, 0);
        game.WaitUntil(() => thing.IsReleasing);
        // The condition is evaluated repeatedly, so the mesh is checked at each look until the
        // money arrives, and not just once.
        game.WaitUntil(() =>
        {
            Assert.False(thing.Mesh!.Enabled);
            return game.Money(Moss) == 1;
        });

        var row = game.Service<QuarnLevelsProvider>().CurrentLevel.ResourcesToSpawn.Last(row => row.Resource.Entry == thing.Entry);
        // The spawned object is the swallowed one used again, which is why the old reference is
        // examined: its mesh was switched off and must be visible now.
        game.Objects().SpawnResourceObject(row.Id, Vector3.Zero, Vector3.UnitX);
        Assert.True(thing.Mesh is { Enabled: true, SceneObject.ActiveSelf: true });
        game.Wait(1);
        Assert.Null(Scenes.Find("Copied look"));
    }

    [Fact]
    public void WhatIsInFlightWhenTheLevelEndsNeitherPaysNorStays()
    {
        using var game = In(level: 1);
        var collected = 0;
        game.Permanent.events.Subscribe<ResourceCollectedGlobalEvent>(() => collected++);
        // 7 is one short of the plot's price of 8, so the plot can take money but cannot be
        // completed.
        game.Give(Moss, 7);
        game.PutPitAt(game.Plot(201).Position);
        game.Objects().AllResources[0].TryGather();
        game.Objects().NeutralItems[0].TryGather();
        game.Wait(0.1f);

        // The plot goes on taking money behind the result, and while its scene is unloaded.
        game.LoseBase();
        game.GoOn();
        game.Wait(2);
        Assert.Equal((0, 0, 1), (collected, game.Money(Moss), game.Pit.Level));
        // An equal count means that no flying plate or copy outlived the level.
        Assert.Equal(game.Objects().AllResources.Count + game.Objects().NeutralItems.Count, Things().Count);
        Assert.Empty(GameRun.Errors());
    }

    [Theory]
    [InlineData(false, false, true)]
    [InlineData(false, true, false)]
    [InlineData(true, true, true)]
    public void TheSensorGathersWhatLiesOnItsLayerUnlessItWasScatteredAndTheCargoIsFull(bool standsInScene, bool isCargoFull, bool isGathered)
    {
        using var game = In(level: 1);
        if (isCargoFull)
            game.Give(Moss, game.Permanent.content!.Get<QuarnSettingsEntry>(1)!.MaxResourcesCapacity);
        var thing = (standsInScene ? game.Objects().NeutralItems : game.Objects().AllResources)[0];
        // With the others switched off, only this thing can be gathered or change the money.
        Things().ForEach(other => other.SceneObject.SetActive(other.Controller == thing));

        // In reach, but not over the opening.
        thing.Transform!.Position = game.Pit.Transform.Position + new Vector3(0, 0.4f, standsInScene ? -2.4f : -1.55f);
        game.Wait(0.5f);
        // Half a second in reach changes nothing, so what happens next is due to the layer alone.
        Assert.True(thing.IsActive);

        thing.Transform.SceneObject.Layer = SensorLayer;
        game.Wait(0.5f);
        Assert.Equal(isGathered, !thing.Transform.SceneObject.ActiveSelf);
        // With an empty cargo the lower bound proves that gathering paid; with a full one the
        // upper bound limits what a thing from the scene may add.
        Assert.InRange(game.Service<QuarnMoneyManager>().GetAllResourceValue(), 1, 60);
    }
}
