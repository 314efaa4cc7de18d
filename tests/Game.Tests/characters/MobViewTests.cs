/*
 * Builds mobs from content rows in a headless game and checks what then stands in the scene: rig,
 * clips, weapon, agent and behaviour tree. A FigureRun supplies the game, the rows and the mobs;
 * NewMob gives one still to be loaded, LoadMob one that already has its figure. Loading takes
 * frames, so tests step until a callback or the scene object shows that it is done. Tests of
 * damaged content hand FigureRun a delegate that rewrites bundles in the package before a mob is
 * loaded.
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Text;
using AnimationsModule;
using Inventory;
using MobGraphics;
using Quarn.Game.Tests.Content;
using QuarnGameContent;

namespace Quarn.Game.Tests.Characters;

public sealed class MobViewTests
{
    private const int Mallet = 2;
    private const int Spoon = 4;
    private const int RigSlot = 1;
    private const int WeaponSlot = 2;
    private const int HatSlot = 5;

    [Theory]
    [InlineData(FigureRun.Trudge, Mallet, 0.2f)]
    [InlineData(FigureRun.Lob, Spoon, 0)] // it throws, so it may strike without reaching ahead
    public void AMobIsPutTogetherFromItsRowAndOnlyItsPlatesAndWeaponMove(int id, int weapon, float leastReach)
    {
        using var run = new FigureRun();
        var (mob, order) = (run.NewMob(id), new List<string>());
        mob.Combined += () => order.Add("combined");
        mob.Load(new MobLoadArgs { callback = () => order.Add("callback") });
        run.StepUntil(() => order.Count > 0);
        // Both handlers write to one list, so this also proves that Combined is raised before the
        // callback.
        Assert.Equal(["combined", "callback"], order);
        // The behaviour comes last, which is why Assets[^1] is the tree's bundle here and in
        // MakeAndDestroy.
        Assert.Equal([MobAssetType.Rig, MobAssetType.Animation, MobAssetType.Model, MobAssetType.Behaviour], mob.View!.Assets.Select(asset => asset.type));
        Assert.Single(mob.View.Assets[^1].file!.loadedAssetBundle!.LoadAll<TreeAsset>());
        AssertIs(run, weapon, Weapon(mob).Name);

        mob.View.AnimatorModel.AnimatorCullingMode = AnimatorCulling.Always;
        // The root and two anchors must keep their exact positions in all 90 frames while the
        // weapon swings.
        Transform[] calm = [mob.SceneObject!.Transform, mob.View.GetAnchor("hpbaranchor")!, mob.View.GetAnchor("MoneyAnchor")!];
        var (places, held, reach, swing) = (calm.Select(node => node.Position).ToArray(), Tip(), 0f, 0f);
        Assert.True(mob.Play("hit"));
        for (int frame = 0; frame < 90; frame++)
        {
            run.Host.Step();
            var way = Tip() - held;
            (reach, swing) = (MathF.Max(reach, way.Z), MathF.Max(swing, way.Length()));
            Assert.Equal(places, calm.Select(node => node.Position));
        }

        // Reach starts at 0 and only grows, so the spoon's least reach of 0 leaves just the upper
        // limit to check; its swing must still be 0.4 or more.
        Assert.InRange(reach, leastReach, 2.5f);
        Assert.InRange(swing, 0.4f, 2.5f);
        Assert.Empty(run.Reports);

        // A point one unit up the weapon's own Y axis, so that turning the weapon in place moves
        // it too.
        Vector3 Tip() => Weapon(mob).TransformPoint(Vector3.UnitY);
    }

    [Theory]
    [InlineData(10, 0.8f)]
    [InlineData(10, 1.25f)]
    [InlineData(60, 1.25f)]
    [InlineData(60, 0.8f, 360)]
    [InlineData(60, 1, 8, true)]
    public void AMobWalksAroundTheBuildingsArrivesAndStands(int framesPerSecond, float size, float angularSpeed = 8, bool isCulled = false)
    {
        using var run = new FigureRun();
        run.LoadLevel(3);
        // Static, so every case sets it, false included, and none inherits the value of the case
        // before.
        RootMotionNavMeshComponent.autoCulling = isCulled;
        Scenes.FindFirst<CameraMover>()!.SetAngle(90); // so that it starts out of sight
        var (start, goal) = (new Vector3(0.5f, 0, 30), new Vector3(0, 0, -9));
        var mob = run.LoadMob();
        var node = mob.SceneObject!.Transform;
        (node.Position, node.LocalScale) = (start, new Vector3(size));
        mob.InitNavmesh();
        var agent = mob.View!.NavMeshAgent!;
        agent.AngularSpeed = angularSpeed;
        run.Host.Step();
        // The culled case starts with its animator off; it must still reach the goal.
        Assert.Equal(isCulled, !mob.View.Animator!.Enabled);

        agent.SetDestination(goal);
        var mesh = Scenes.FindFirst<NavMeshSurface>()!.Data!;
        // Forty seconds of game time at either rate: 400 steps of a tenth of a second, or 2400 of
        // a sixtieth.
        for (int frame = 0; frame < 40 * framesPerSecond; frame++)
        {
            run.Host.Step(seconds: 1f / framesPerSecond);
            Assert.True(mesh.Contains(node.Position), $"It stands at {node.Position}.");
        }

        Assert.InRange(Vector3.Distance(node.Position, goal), 0, agent.StoppingDistance);
        Assert.Equal((Vector3.Zero, 0f), (agent.Velocity, mob.View.AnimatorModel.WalkSpeed));
        Assert.InRange(mob.View.Animator.GetFloat(AnimatorStateTag.walkSpeedId), 0, 0.01f);
    }

    [Fact]
    public void WithoutALevelAMobGetsNoAgentAndRunsStraightAhead()
    {
        using var run = new FigureRun();
        var mob = run.LoadMob();
        mob.InitNavmesh();
        Assert.Null(mob.View!.NavMeshAgent);
        mob.Run(1);
        // This second is not measured; in the next one the mob must cover as many units as its
        // row's speed says, so 1.5 units at speed 1.5.
        run.StepSeconds(1);
        float before = mob.SceneObject!.Transform.Position.Z;
        run.StepSeconds(1);
        Assert.Equal(run.Row<QuarnMobsEntry>(FigureRun.Trudge).NavMeshAgent.Entry!.Speed, mob.SceneObject.Transform.Position.Z - before, 2);
    }

    [Fact]
    public void ACarriedMobOutlastsAReloadAndTheChangeOfAnotherSlotAndGoesWithItsCarrier()
    {
        using var run = new FigureRun();
        var (mob, carried, isLoaded) = (run.LoadMob(), run.NewMob(FigureRun.Lob), false);
        carried.Slot = HatSlot;
        mob.AddItem(carried, loadCallback: () => isLoaded = true);
        run.StepUntil(() => isLoaded);

        mob.Reload();
        mob.AddItem(run.Row<ItemEntry>(Spoon), replace: true);
        run.Host.Step(2);
        AssertIs(run, Spoon, mob.View!.Assets.Single(asset => asset.slotId == WeaponSlot).transform!.Instance.Name);
        Assert.True(carried.SceneObject!.Transform.IsChildOf(mob.SceneObject!.Transform));
        mob.Run(0.5f);
        Assert.Equal(0.5f, carried.View!.AnimatorModel.WalkSpeed);

        mob.Dispose();
        run.Host.Step();
        Assert.Null(carried.View);
        // Inactive ones are searched too: neither the carrier's figure nor the carried one may be
        // left, even hidden.
        Assert.Null(Scenes.FindFirst<Animator>(includeInactive: true));
        Assert.Empty(run.Reports);
    }

    [Fact]
    public void AMirrorWearsAndPlaysWhatItsSourceDoesUntilItForgetsIt()
    {
        using var run = new FigureRun();
        var (source, mirror, played) = (run.LoadMob(), run.NewMob(), new List<string?>());
        // The mirror is never loaded itself; Mirror gives it its view, so the listener can be
        // added only after this call.
        mirror.Mirror(source);
        mirror.View!.AnimatorController.AnimationStarted += request => played.Add(request.stateName);
        source.AddItem(run.Row<ItemEntry>(Spoon), replace: true);
        source.Play("hit");
        run.StepSeconds(0.5f);
        AssertIs(run, Spoon, Weapon(mirror).Name);

        mirror.ForgetMirror();
        source.RemoveItem(WeaponSlot, animation: false);
        source.Play("idle");
        run.Host.Step();
        // The source has lost its spoon and plays idle by now; the mirror must keep the spoon and
        // have played only the earlier hit.
        AssertIs(run, Spoon, Weapon(mirror).Name);
        Assert.Equal(["hit"], played);
    }

    [Fact]
    public void AMirrorOfASecondSourceDropsTheFigureOfTheFirst()
    {
        using var run = new FigureRun();
        var (first, second, mirror) = (run.LoadMob(), run.LoadMob(), run.NewMob());
        mirror.Mirror(first);
        run.Host.Step(2);
        mirror.Mirror(second);
        run.Host.Step(2);
        // One animator each for both sources and the mirror; a figure left from the first
        // mirroring would make four.
        Assert.Equal(3, Count<Animator>());
    }

    [Fact]
    public void NobodyIsCalledBackBeforeTheViewStandsAndASecondLoadMakesNoSecondRig()
    {
        using var run = new FigureRun();
        var (mob, stood) = (run.NewMob(), new List<bool>());
        // Each callback notes whether the scene object exists at the moment it is called; the item
        // is added while the load is still under way.
        mob.Load(new MobLoadArgs { callback = () => stood.Add(mob.SceneObject.Exists()) });
        mob.AddItem(run.Row<ItemEntry>(Spoon), replace: true, loadCallback: () => stood.Add(mob.SceneObject.Exists()));
        run.StepUntil(() => stood.Count == 2);
        Assert.Equal([true, true], stood);

        mob.Load();
        run.Host.Step(2);
        Assert.Equal(1, Count<Animator>());
    }

    [Fact]
    public void AReloadWhileTheFilesAreOnTheirWayLosesNothing()
    {
        using var run = new FigureRun();
        var (mob, isLoaded) = (run.NewMob(), false);
        mob.Load(new MobLoadArgs { callback = () => isLoaded = true });
        // No frame has been stepped since Load, so the reload meets a mob whose files are still to
        // come; the callback given to Load must run all the same.
        mob.Reload();
        run.StepUntil(() => isLoaded);
        Assert.NotNull(mob.SceneObject);
        AssertIs(run, Mallet, Weapon(mob).Name);
        Assert.Empty(run.Reports);
    }

    [Theory]
    [InlineData(RigSlot, MobAssetType.Rig)]
    [InlineData(WeaponSlot, MobAssetType.Model)]
    public void SlotsOutsideTheMaskAreLeftOutWithoutAComplaint(int slot, MobAssetType shown)
    {
        using var run = new FigureRun();
        var (mob, isLoaded) = (run.NewMob(), false);
        // One bit per slot: slot 1 gives the mask 2, slot 2 the mask 4. Assets outside it may stay
        // listed but get no transform.
        mob.slotMask = 1 << slot;
        mob.Load(new MobLoadArgs { callback = () => isLoaded = true });
        run.StepUntil(() => isLoaded);
        Assert.Equal(shown, Assert.Single(mob.View!.Assets, asset => asset.transform is not null).type);
        Assert.Empty(run.Reports);
    }

    [Fact]
    public void CollidersAreStrippedAlsoFromAFigureThatIsBuiltAnew()
    {
        using var run = new FigureRun();
        var mob = run.NewMob();
        mob.stripColliders = true;
        // Adds a collider whenever the figure is put together, so that the reload below has one to
        // strip as well as the first load.
        mob.Combined += () => mob.SceneObject!.AddComponent<SphereCollider>();
        mob.Load();
        run.StepUntil(() => mob.SceneObject.Exists());
        run.Host.Step();
        Assert.Equal(0, Count<Collider>());

        mob.Reload();
        run.Host.Step();
        Assert.Equal(0, Count<Collider>());
    }

    [Fact]
    public void AShadowComesWhenAskedForAndAConnectedItemComesAndGoesWithItsItem()
    {
        using var run = new FigureRun();
        run.Row<ItemEntry>(Spoon).Slot = HatSlot;
        // The spoon serves both as the item connected to the mallet and as the shadow; in the hat
        // slot it does not compete with the mallet for the weapon slot.
        run.Row<ItemEntry>(Mallet).ConnectedItem = run.Row<MobGraphicsSettingsEntry>(1).ShadowItem = Spoon;
        var (mob, isLoaded) = (run.NewMob(), false);
        mob.Load(new MobLoadArgs { addShadow = true, callback = () => isLoaded = true });
        run.StepUntil(() => isLoaded);
        // The mallet, its connected spoon and the shadow spoon. Removing the mallet takes the
        // connected one along, so one spoon, the shadow, is left.
        Assert.Equal(3, mob.View!.GetAnchor("rightWeaponAnchor")!.ChildCount);

        mob.RemoveItem(WeaponSlot, animation: false);
        run.Host.Step();
        AssertIs(run, Spoon, Weapon(mob).Name);
    }

    [Fact]
    public void AnotherIdleClipIsShownAtOnceAndAnUnknownOneChangesNothing()
    {
        using var run = new FigureRun();
        var (view, played) = (run.LoadMob().View!, new List<string?>());
        view.AnimatorController.AnimationStarted += request => played.Add(request.stateName);
        view.TrySetIdle("hit");
        view.TrySetIdle("dance");
        // No frame is stepped in between, so the new idle clip must start within the call; the
        // unknown name starts nothing.
        Assert.Equal(["hit"], played);
        Assert.Equal("hit", view.AnimatorModel.idleClip!.stateName);
    }

    /// <summary>
    /// The first name after the anchor is the expected parent of the tool, the second that of the
    /// tool's own Hand. Mixed finds an anchor whatever its case and moves only the tool; without a
    /// match it puts the tool on the rig's root and the tool's Hand on the node of the same name,
    /// as AllChildrenByName does at once. ByAnchorName and null leave the Hand with the tool.
    /// </summary>
    [Theory]
    [InlineData(AnchorMode.Mixed, "HAND", "Hand", "tool")]
    [InlineData(AnchorMode.Mixed, "missing", "rig", "Hand")]
    [InlineData(AnchorMode.AllChildrenByName, "hand", "rig", "Hand")]
    [InlineData(AnchorMode.ByAnchorName, "missing", "rig", "tool")]
    [InlineData(null, "hand", "rig", "tool")]
    public void AModelHangsOnItsRigAsItsModeSaysAndGoesWhereverItsNodesAre(string? mode, string anchor, string aboveTool, string aboveItsHand)
    {
        using var host = GameRun.Start(scene: null);
        var (rig, tool) = (new SceneObject("rig") { Layer = 8 }, new SceneObject("tool"));
        _ = new SceneObject("Hand", rig.Transform);
        var toolsHand = new SceneObject("Hand", tool.Transform);
        var cached = new CachedTransform(tool, anchor, resetRotation: true);
        CachedTransform.SetParent(cached, new CachedTransform(rig, null, resetRotation: true), mode);
        Assert.Equal((aboveTool, aboveItsHand), (tool.Transform.Parent!.Name, toolsHand.Transform.Parent!.Name));
        Assert.Equal(tool.Transform.Parent.SceneObject.Layer, tool.Layer);

        cached.Destroy();
        host.Step();
        // The rig and its Hand remain. The tool's Hand must go as well, even when it has been
        // moved under the rig.
        Assert.Equal(2, Count<Transform>());
    }

    /// <summary>
    /// The last value tells whether walking survives: only the case that loses just the hit clip
    /// still moves the mob.
    /// </summary>
    [Theory]
    [InlineData("cut controller", "'trudge.controller'", false)]
    [InlineData("no controller", "Unable to get animator", false)]
    [InlineData("cut meta", "Unable to get animator metadata", false)]
    [InlineData("meta beyond its clips", "Unable to get animator metadata", false)]
    [InlineData("clip left out", "Unable to find clip hit", true)]
    public void DamagedClipsAreOneLineAndTheFigureStillStands(string damage, string line, bool canRun)
    {
        using var run = new FigureRun(package => Damage(Installation.Bundle(package, "animations", "trudge"), damage));
        var complaints = ListenForComplaints();
        var mob = run.LoadMob();
        Assert.False(mob.Play("hit"));
        mob.Run(1);
        run.StepSeconds(1);
        Assert.Contains(line, Assert.Single(complaints));
        AssertIs(run, Mallet, Weapon(mob).Name);
        Assert.Equal(canRun, mob.SceneObject!.Transform.Position.Z > 1);
    }

    [Fact]
    public void ATreeWithAnUnknownTaskIsOneLineAndTheFigureStillStands()
    {
        using var run = new FigureRun(package =>
        {
            using var bundle = new AssetBundleWriter(Installation.Bundle(package, "mob_behavior", "melee"));
            bundle.Add("melee" + TreeAsset.Extension, """{ "root": { "task": "Dance" } }"""u8.ToArray());
        });
        var complaints = ListenForComplaints();
        Assert.True(run.LoadMob().Play("hit"));
        run.StepSeconds(1);
        Assert.Contains("Dance", Assert.Single(complaints));
    }

    [Fact]
    public void AnUnreadableSecondBundleLeavesTheGoodClipsInPlace()
    {
        var lob = "";
        // The path is known only once the package is there, so the delegate stores it for the
        // asset built below.
        using var run = new FigureRun(package => Damage(lob = Installation.Bundle(package, "animations", "lob"), "cut meta"));
        var (mob, isLoaded) = (run.LoadMob(), false);
        mob.LoadItem(() => isLoaded = true, shouldRebind: true, [new MobAsset("content/animations/bundle/" + Path.GetFileName(lob), MobAssetType.Animation)]);
        run.StepUntil(() => isLoaded);
        Assert.Single(run.Reports);
        Assert.True(mob.Play("hit"));
    }

    [Fact]
    public void TwoHundredFiguresLeaveNothingBehindAlsoThoseThatEndWhileTheyLoad()
    {
        using var run = new FigureRun();
        run.LoadLevel(3);
        run.Host.Step(5);
        int nodes = Count<Transform>();
        var remains = MakeAndDestroy(run, 200);
        run.StepSeconds(1);
        Assert.Equal((nodes, 0), (Count<Transform>(), Count<BehaviourTree>()));

        // A subscription, a timer or a list of the engine would keep them alive.
        GC.Collect();
        // Survivors are listed by type name, so a failure tells what is still held.
        Assert.Empty(remains.Select(remain => remain.Target).OfType<object>().Select(alive => alive.GetType().Name));
        Assert.Empty(run.Reports);
    }

    /// <summary>
    /// Not inlined, so that no local of this method still holds a mob when the caller collects
    /// garbage.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static List<WeakReference> MakeAndDestroy(FigureRun run, int count)
    {
        var (remains, calledBackTooLate, endedWhileLoading) = (new List<WeakReference>(), 0, 0);
        var living = new Queue<MobViewController>();
        for (int i = 0; i < count; i++)
        {
            var mob = run.NewMob(i % 2 + 1);
            mob.Load(new MobLoadArgs { callback = () => Walk(mob) });
            remains.AddRange([new(mob), new(mob.View!.AnimatorModel)]);
            living.Enqueue(mob);
            // The first 20 turns leave one mob alive, later ones up to five. Since the first ten
            // turns step no frame, the first ten mobs are disposed before any frame could load
            // them.
            while (living.Count > (i < 20 ? 1 : 5))
            {
                endedWhileLoading += living.Peek().SceneObject.Exists() ? 0 : 1;
                living.Dequeue().Dispose();
            }

            run.Host.Step(i < 10 ? 0 : 2);
        }

        while (living.TryDequeue(out var last))
            last.Dispose();
        Assert.Equal(0, calledBackTooLate);
        // Guards the test itself: if every mob had finished loading, disposal during a load would
        // not have been tried.
        Assert.NotEqual(0, endedWhileLoading);
        return remains;

        void Walk(MobViewController mob)
        {
            // A callback that comes after Dispose finds no view; it is counted here and judged at
            // the end of MakeAndDestroy.
            if (mob.View is null)
            {
                calledBackTooLate++;
                return;
            }

            mob.Reload();
            mob.SceneObject!.Transform.Position = new Vector3(0, 0, 15);
            mob.InitNavmesh();
            mob.View.NavMeshAgent!.SetDestination(new Vector3(0, 0, -9));
            mob.SceneObject.AddComponent<BehaviourTree>().ExternalTree = mob.View.Assets[^1].file!.GetBundle<TreeAsset>();
            mob.Play("hit");
            remains.AddRange([new(mob.View.AnimatorModel), new(mob.View.Animator), new(mob.View.NavMeshAgent)]);
        }
    }

    /// <summary>The lines of the game's log, which the engine's own reach, too.</summary>
    private static List<string> ListenForComplaints()
    {
        var complaints = new List<string>();
        // Keeps adding to the list after the method has returned, so a test can start listening
        // before it loads a mob and read the list at the end.
        EngineConsole.Received += (text, _, _) => complaints.AddRange(text.StartsWith("[Error]") || text.StartsWith("[Warning]") ? [text] : []);
        return complaints;
    }

    private static Transform Weapon(MobViewController mob)
    {
        var anchor = mob.View!.GetAnchor("rightWeaponAnchor")!;
        Assert.Equal(1, anchor.ChildCount);
        return anchor.GetChild(0);
    }

    /// <summary>A model's object is named as its bundle is, without the stamp at the end.</summary>
    private static void AssertIs(FigureRun run, int item, string model) => Assert.StartsWith(model + "_", run.Row<ItemEntry>(item).ModelId.Entry!.Bundle);

    private static int Count<T>() where T : Component
    {
        var found = new List<T>();
        Scenes.FindAll(found, includeInactive: true);
        return found.Count;
    }

    private static void Damage(string path, string damage)
    {
        var bundle = AssetBundle.Open(File.ReadAllBytes(path))!;
        var controller = bundle.LoadAll<AnimatorController>()[0];
        byte[] clips = ControllerFile.Write(damage == "clip left out" ? new AnimatorController(controller.Clips.Where(clip => clip.Name != "hit")) : controller);
        string meta = bundle.Load<TextAsset>("meta")!.Text;
        // The clips and the meta text are copied out first, since unloading destroys the objects
        // they come from; then the same path is written anew.
        bundle.Unload(withObjects: true);

        using var writer = new AssetBundleWriter(path);
        if (damage != "no controller")
            writer.Add("trudge.controller", damage == "cut controller" ? clips[..(clips.Length / 2)] : clips);
        // Half of the text is no longer valid JSON, while a clip number of 9 is still valid JSON
        // but points past the clips.
        writer.Add("meta.json", Encoding.UTF8.GetBytes(damage switch
        {
            "cut meta" => meta[..(meta.Length / 2)],
            "meta beyond its clips" => meta.Replace("\"clip\":1", "\"clip\":9"),
            _ => meta,
        }));
    }
}
