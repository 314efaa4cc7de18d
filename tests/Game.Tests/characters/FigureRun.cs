using MobGraphics;
using ObrelEngine.Infrastructure;
using Quarn.Game.Tests.Content;
using Quarn.Game.Tests.Level;
using QuarnGameContent;

namespace Quarn.Game.Tests.Characters;

/// <summary>The started game without its level flow, for tests that make their own figures.</summary>
internal sealed class FigureRun : IDisposable
{
    public const int Trudge = 1;
    public const int Lob = 2;

    /// <summary>What figures walk around, wherever the level's own buildings stand: a base in the middle, a bent wall, and four turrets.</summary>
    public static readonly NavCircle[] Buildings =
    [
        new(new(0, 0), 1.5f), new(new(-4.5f, 7.8f), 1.2f), new(new(-2.25f, 9.1f), 1.2f), new(new(0, 9.5f), 1.2f), new(new(2.25f, 9.1f), 1.2f),
        new(new(4.5f, 7.8f), 1.2f), new(new(-4.5f, 4), 1.35f), new(new(4.5f, 4), 1.35f), new(new(0, -6), 1.35f), new(new(8.5f, -2), 1.35f),
    ];

    private readonly Installation installation = new();

    /// <param name="damage">Gets the folder of the package before the game starts.</param>
    public FigureRun(Action<string>? damage = null)
    {
        damage?.Invoke(installation.Package);
        installation.Start();
        Scenes.Loaded += TakeOver;
        installation.StepUntil(() => Context is not null);
    }

    public Context Context { get; private set; } = null!;

    public HeadlessHost Host => installation.Host;

    public List<ExceptionArgs> Reports => installation.Reports;

    public T Row<T>(int id) where T : class => Context.content!.Get<T>(id)!;

    public void StepUntil(Func<bool> condition) => installation.StepUntil(condition);

    public void StepSeconds(float seconds) => Host.Step((int)MathF.Round(seconds * 60));

    public void LoadLevel(int id)
    {
        var (queue, isLoaded) = (new TaskQueue("Level") { context = Context }, false);
        Context.GetSharedObject<ScenesManager>().LoadScene(Row<QuarnLevelsEntry>(id), queue, () => isLoaded = true);
        queue.Start();
        StepUntil(() => isLoaded);
        LevelSteps.LayFloor(Buildings);
    }

    public MobViewController NewMob(int id = Trudge) => new(Context, Row<QuarnMobsEntry>(id));

    /// <summary>Steps until it stands there.</summary>
    public MobViewController LoadMob(int id = Trudge)
    {
        var (mob, isLoaded) = (NewMob(id), false);
        mob.Load(new MobLoadArgs { callback = () => isLoaded = true });
        StepUntil(() => isLoaded);
        mob.View!.AnimatorModel.AnimatorCullingMode = AnimatorCulling.Always;
        return mob;
    }

    public void Dispose() => installation.Dispose();

    private void TakeOver(Scene scene, SceneLoadMode mode)
    {
        Scenes.Loaded -= TakeOver;
        Scenes.FindFirst<Executor>()!.InPlaceOfLevels = context => Context = context;
    }
}
