/*
 * Measures figures on a level of the headless game: 50 running on the spot, the same 50 walking,
 * and single ones being put together. StartLevel gives the context from which NewMob creates them.
 * The order in Run matters: the walking part needs the loaded figures and disposes them at its
 * end, so that the closing measurement of an empty frame can serve as the base to compare with.
 */
using System.Diagnostics;
using System.Numerics;
using MobGraphics;
using ObrelEngine.Infrastructure;
using QuarnGameContent;

namespace Quarn.Benchmarks.Motion;

/// <summary>The shipped figures on the third level of the started game, headless.</summary>
internal static class FigureMeasurement
{
    private const int Count = 50;
    private const int Frames = 5000;

    public static int Run(string[] arguments)
    {
        using var host = new HeadlessHost(Quarn.Game.GameSetup.Options);
        var context = StartLevel(host);
        var mobs = Enumerable.Range(0, Count).Select(i => NewMob(context, i)).ToArray();
        Array.ForEach(mobs, mob => mob.Load());
        // Loading takes frames, and the measurements use each figure's view, so all 50 must be
        // there first; 600 frames are the limit.
        host.StepUntil(() => Array.TrueForAll(mobs, mob => mob.SceneObject.Exists()), 600);
        MeasureAnimators(host, mobs);
        MeasureWalking(host, mobs);
        MeasureCombining(host, context);
        Timings.Measure("a frame without figures", Frames, () => host.Step());
        return 0;
    }

    private static Context StartLevel(HeadlessHost host)
    {
        Context? context = null;
        Scenes.Loaded += (_, _) => Scenes.FindFirst<Executor>()!.InPlaceOfLevels = started => context = started;
        host.StepUntil(() => context != null, 600);
        var (queue, isLoaded) = (new TaskQueue("Level") { context = context! }, false);
        context!.GetSharedObject<ScenesManager>().LoadScene(context.content!.Get<QuarnLevelsEntry>(3), queue, () => isLoaded = true);
        queue.Start();
        host.StepUntil(() => isLoaded, 600);

        // Nobody opens the floor here, and they would fall for ever.
        var things = new List<RigidBody>();
        Scenes.FindAll(things);
        // The bodies are only switched off, which takes them out of the physics in all later
        // measurements.
        things.ForEach(thing => thing.SceneObject.SetActive(false));
        return context;
    }

    /// <summary>
    /// The two kinds alternate: number 0 gives id 1, number 1 gives id 2, number 2 gives id 1
    /// again.
    /// </summary>
    private static MobViewController NewMob(Context context, int number) => new(context, context.content!.Get<QuarnMobsEntry>(number % 2 + 1));

    private static void MeasureAnimators(HeadlessHost host, MobViewController[] mobs)
    {
        foreach (var mob in mobs)
        {
            // Without this, figures out of view could be skipped and the frame would look cheaper
            // than it is.
            mob.View!.AnimatorModel.AnimatorCullingMode = AnimatorCulling.Always;
            mob.View.AnimatorModel.ApplyRootMotion = false;
            mob.Run(1);
        }

        Timings.Measure("a frame with 50 running figures, ten of them in a cross-fade", Frames, () =>
        {
            // The frame test stands in the loop's condition, so on most frames nothing happens. On
            // every twelfth the first ten figures change state: frame 12 fades to "State00", frame
            // 24 to "runwalk".
            for (int i = 0; i < 10 && Time.FrameCount % 12 == 0; i++)
                mobs[i].View!.Animator!.CrossFade(Time.FrameCount % 24 == 0 ? "runwalk" : "State00", 1);
            host.Step();
        });
    }

    private static void MeasureWalking(HeadlessHost host, MobViewController[] mobs)
    {
        foreach (var mob in mobs)
        {
            mob.InitNavmesh();
            // Root motion was switched off for running on the spot and is needed again for
            // walking.
            mob.View!.AnimatorModel.ApplyRootMotion = true;
            mob.View.AnimatorModel.AnimatorCullingMode = AnimatorCulling.Always;
        }

        Timings.Measure("a frame in which all 50 also walk to the base, with sliding targets", Frames, () =>
        {
            for (int i = 0; i < mobs.Length; i++)
            {
                var agent = mobs[i].View!.NavMeshAgent!;
                var place = agent.Transform.Position;
                // The goal at 2.09 lies inside the limit of 2.3, so a figure that arrives is put
                // back on a circle of radius 20 and the walking never runs dry. Figure 0 goes to
                // (0, 0, 20). The goal follows from the present position, so it shifts a little
                // each frame.
                if (place.Length() < 2.3f)
                    agent.Warp(new Vector3(MathF.Sin(i), 0, MathF.Cos(i)) * 20);
                else
                    agent.SetDestination(Vector3.Normalize(place) * 2.09f);
            }

            host.Step();
        });
        Array.ForEach(mobs, mob => mob.Dispose());
    }

    private static void MeasureCombining(HeadlessHost host, Context context)
    {
        var milliseconds = new List<double>();
        for (int i = 0; i < 500; i++)
        {
            long start = Stopwatch.GetTimestamp();
            using var mob = NewMob(context, i);
            // The handler is attached before Load, so that Combined is heard even if it is raised
            // inside that call. The figure is disposed after one step, so only those combined by
            // then add a time.
            mob.Combined += () => milliseconds.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            mob.Load();
            host.Step();
        }

        Timings.Print("one figure from loaded bundles to Combined", milliseconds);
    }
}
