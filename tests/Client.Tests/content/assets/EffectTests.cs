/*
 * Follows effects from their table rows through FXManager to instances in the scene. The
 * constructor ships the bundles and adds the manager; a test then awaits effects.Load, plays
 * through a controller or the manager, and lets game time pass in steps of 0.1 seconds. Results
 * are read from the scene itself: Count gives how many instances are shown and how many exist, so
 * a pair such as (0, 1) means one hidden instance kept for reuse.
 */
using System.Numerics;
using FxcontentModule;
using Inventory;
using ObrelEngine.Infrastructure;
using Quarn.ContentBuilder.Bundles;

namespace Quarn.Client.Tests.Content;

public sealed class EffectTests : IDisposable
{
    private const int Short = 1, Long = 2, OnlySound = 3, Broken = 4;

    /// <summary>
    /// Short belongs to the moment "hit" and doubles its scale, Long has no moment, OnlySound has
    /// no bundle. The item also links to effect 99, which has no row.
    /// </summary>
    private readonly AssetGame game = new(new()
    {
        ["effects"] =
        [
            new() { ["id"] = Short, ["bundle"] = "short.qbundle", ["scale"] = 2, ["moment"] = 1 },
            new() { ["id"] = Long, ["bundle"] = "long.qbundle", ["scale"] = 1 },
            new() { ["id"] = OnlySound, ["sound_group"] = 7 },
            new() { ["id"] = Broken, ["bundle"] = "broken.qbundle", ["sound_group"] = 7 },
        ],
        ["moments"] = [new() { ["id"] = 1, ["tech_title"] = "hit" }],
        ["sound_groups"] = [new() { ["id"] = 7 }],
        ["item"] = [new() { ["id"] = 1 }],
        ["item_fx"] = [.. new[] { Short, 99, Long }.Select(fx => new Dictionary<string, object> { ["id"] = fx, ["item"] = 1, ["fx"] = fx })],
    });

    private readonly FXManager effects;

    public EffectTests()
    {
        Ship("short", 0.6f);
        Ship("long", 3.5f);
        // A bundle that loads but holds no template.
        game.Ship(EffectsEntry.BUNDLE_PATH + "broken.qbundle", AssetGame.Bundle(bundle => bundle.Add("note.txt", [])));
        effects = game.Context.shared.Add<FXManager>();
    }

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Short lasts only 0.6 but is shown for 2 seconds, while Long keeps its 3.5. A duration given
    /// by the caller holds even when it is shorter, here 0.5.
    /// </summary>
    [Theory]
    [InlineData(Short, null, 2f)]
    [InlineData(Long, null, 3.5f)]
    [InlineData(Long, 0.5f, 0.5f)]
    public void AnEffectEndsAfterItsSecondsOfGameTime(int id, float? duration, float seconds)
    {
        game.Await(effects.Load);
        Controller(id).PlayParticle(Vector3.Zero, duration: duration);
        // Ten seconds at scale 0 must not count towards the duration.
        Time.Scale = 0;
        Pass(10);
        Time.Scale = 1;
        // Looks 0.2 seconds before and after the expected end, so the end is fixed to within 0.4
        // seconds.
        Pass(seconds - 0.2f);
        Assert.Equal((1, 1), Count());
        Pass(0.4f);
        Assert.Equal((0, 1), Count());
    }

    [Fact]
    public void AnEffectTakesThePlaceOfItsAnchorAndAReusedOneForgetsIt()
    {
        game.Await(effects.Load);
        var anchor = new SceneObject("Anchor").Transform;
        (anchor.Position, anchor.EulerAngles, anchor.LocalScale) = (new Vector3(1, 2, 3), new Vector3(0, 90, 0), new Vector3(3));
        Controller(Short).PlayParticle(anchor);
        var shown = Instances().Single();
        // The scale is the anchor's times the effect's own: 3 * 2 = 6.
        Assert.Equal((anchor.Position, anchor.Rotation, new Vector3(6)), (shown.Position, shown.Rotation, shown.LocalScale));

        // Just past the 2 seconds of Short, so the instance is back in the pool and the next play
        // takes the same one.
        Pass(2.2f);
        effects.PlayDebug(Short);
        Assert.Equal((Vector3.Zero, Quaternion.Identity, new Vector3(2)), (shown.Position, shown.Rotation, shown.LocalScale));
    }

    [Fact]
    public void NineClearsKeepTheInstancesAndTheTenthDestroysThem()
    {
        game.Await(effects.Load);
        // Twenty rounds cover two cycles: clears 10 and 20 leave nothing, the others keep both
        // instances. The round after a tenth clear must therefore build new ones.
        for (var clears = 1; clears <= 20; clears++)
        {
            effects.PlayDebug(Short);
            effects.PlayDebug(Short);
            Assert.Equal((2, 2), Count());
            effects.Clear();
            game.Host.Step();
            Assert.Equal((0, clears % 10 == 0 ? 0 : 2), Count());
        }
    }

    [Fact]
    public void ThePlayBeforeAResetDoesNotEndTheOneAfterIt()
    {
        game.Await(effects.Load);
        effects.PlayDebug(Short);
        // The first play would end at 2 seconds. The second starts at 1.5 and ends at 3.5, so it
        // must still be shown at 3 and be hidden at 4.
        Pass(1.5f);
        Controller(Short).Reset();
        effects.PlayDebug(Short);
        Pass(1.5f);
        Assert.Equal((1, 1), Count());
        Pass(1);
        Assert.Equal((0, 1), Count());
        Assert.Empty(game.Reports);
    }

    [Fact]
    public void ThePoolOutlivesALevelButNotItsManager()
    {
        // Gives the game a scene to change to, which it takes from this bundle.
        game.Load(AssetGame.Bundle(bundle => bundle.AddScene("next.scene", [])));
        game.Await(effects.Load);
        effects.PlayDebug(Short);
        var loading = Scenes.Load("next", SceneLoadMode.Single);
        game.StepUntil(() => loading.IsDone);
        Pass(2.2f);
        effects.PlayDebug(Short);
        // One existing instance after the scene change means that the pooled one survived and was
        // used again.
        Assert.Equal((1, 1), Count());

        game.Context.Dispose();
        // Long enough for the play that was cut short to reach its end, which must raise no report
        // now that its manager is gone.
        Pass(3);
        Assert.Equal((0, 0), Count());
        Assert.Empty(game.Reports);
    }

    [Theory]
    [InlineData(OnlySound)]
    [InlineData(Broken)]
    public void AnEffectThatShowsNothingStillAsksForItsSound(int id)
    {
        game.Await(effects.Load);
        Log.InitTargets(LogTargetType.FullConsoleSync);
        effects.PlayDebug(id);
        effects.PlayDebug(id);
        Log.Dispose();
        // One line for each of the two plays shows that the sound is asked for although no
        // graphics appear.
        Assert.Equal(2, EngineConsole.RecentLines().Count(line => line.Text.Contains("There is no sound 7")));
        Assert.Equal((0, 0), Count());
    }

    [Fact]
    public void APlayBeforeTheBundleAndASecondLoadSpoilNothing()
    {
        game.Await(fork =>
        {
            effects.Load(fork);
            // No step has been played since Load, so the bundle is not there yet and this play has
            // nothing to show.
            effects.PlayDebug(Short);
        });
        game.Await(effects.Load);
        effects.PlayDebug(Short);
        // One instance in all: neither the early play nor the second load left one behind.
        Assert.Equal((1, 1), Count());
        Assert.Empty(game.Reports);
    }

    /// <summary>
    /// The moment is compared with case, so "Hit" plays nothing. Null picks the effects without a
    /// moment. Effect 99 is passed over in each case.
    /// </summary>
    [Theory]
    [InlineData("hit", "short")]
    [InlineData(null, "long")]
    [InlineData("Hit", "")]
    public void AnItemPlaysTheEffectsOfTheMoment(string? moment, string played)
    {
        game.Await(effects.Load);
        effects.PlayItemEffects(game.Context.content!.Get<ItemEntry>(1)!, moment, Vector3.One);
        Assert.Equal(played, string.Concat(Instances().Select(root => root.GetChild(0).Name)));
    }

    private static IEnumerable<Transform> Instances()
    {
        var systems = new List<ParticleSystem>();
        // Inactive ones are included because the shipped particle systems are switched off and
        // pooled instances are hidden. Each instance has one system, so roots are not counted
        // twice.
        Scenes.FindAll(systems, includeInactive: true);
        return systems.Select(system => system.Transform.Root);
    }

    private static (int Shown, int Existing) Count() => (Instances().Count(root => root.SceneObject.ActiveSelf), Instances().Count());

    private FXController Controller(int id) => effects.TryGetFX(id, out var controller) ? controller : throw new KeyNotFoundException();

    /// <summary>
    /// Rounded, not cut off, because a float product such as 1.8 * 10 may fall just below the whole
    /// number and lose a step.
    /// </summary>
    private void Pass(float seconds) => game.Host.Step((int)MathF.Round(seconds * 10), 0.1f);

    /// <summary>Its particle system is switched off: it counts for the duration all the same.</summary>
    private void Ship(string name, float seconds)
    {
        var root = new SceneObject("Effect");
        var child = new SceneObject(name, root.Transform);
        child.AddComponent<ParticleSystem>().Duration = seconds;
        child.SetActive(false);
        using var bundle = new GraphicsBundle();
        bundle.AddGraphics(name, root);
        game.Ship($"{EffectsEntry.BUNDLE_PATH}{name}.qbundle", bundle.ToBytes());
        // Destroyed after the bytes are taken; left in the scene, it would be counted by
        // Instances.
        EngineObject.DestroyNow(root);
    }
}
