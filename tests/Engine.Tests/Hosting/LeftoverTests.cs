/*
 * Plays three games in a row and checks that the static fields of the engine's assembly end as
 * they began, so that one game cannot influence the next. Play starts a host, uses scenes, input,
 * physics, time and routines, and leaves them unfinished when the host is disposed at its end.
 * StaticFields must be made before the first game, as it holds the state to compare with.
 */
using System.Collections;

namespace Quarn.Engine.Tests.Hosting;

public sealed class LeftoverTests
{
    [Fact]
    public void AFinishedGameLeavesNoStaticFieldChanged()
    {
        var fields = new StaticFields(typeof(Component).Assembly);
        for (int game = 0; game < 3; game++)
            Play();
        fields.AssertUnchanged();
    }

    private static void Play()
    {
        using HeadlessHost host = TestHost.Start();
        Scenes.FindSource = _ => new SceneSource("Awake.scene", static () => """{"objects":[{"name":"first"}]}""", static (_, _) => null);
        Scenes.Loaded += static (_, _) => { };
        Scenes.Load("Awake", SceneLoadMode.Single);
        host.Step(3);
        var node = new SceneObject("busy");
        Scenes.Keep(node);
        node.AddComponent<Busy>();
        new SceneObject("other").AddComponent<Busy>().Enabled = false;
        host.Input.Key(KeyCode.A, true);
        host.Input.Focus(false);
        node.AddComponent<BoxCollider>();
        node.AddComponent<RigidBody>();
        Time.Scale = 0.5f;
        host.Step(10);

        // Everything is left running, as when a player closes the game.
        EngineObject.Destroy(node, 5);
        // No step follows, so this load, the post, the delayed destruction and the quit are still
        // pending when the host is disposed.
        Scenes.Load("Awake", SceneLoadMode.Additive);
        MainThread.Post(static () => { });
        Application.Quit(3);
    }

    private sealed class Busy : Component
    {
        protected internal override void Start() => StartRoutine(Forever());

        protected internal override void Update() => EngineConsole.Write("busy");

        protected internal override void OnQuit() => Scenes.Load("Awake", SceneLoadMode.Single);

        /// <summary>
        /// Each destroyed Busy makes another, so a shutdown that destroyed objects until none was
        /// left might not end.
        /// </summary>
        protected internal override void OnDestroy() => new SceneObject("late").AddComponent<Busy>();

        private static IEnumerator Forever()
        {
            while (true)
                yield return null;
        }
    }
}
