using MobGraphics;
using ObrelEngine.Infrastructure;
using Quarn.Game.Tests.Content;
using QuarnGameContent;

namespace Quarn.Game.Tests.Characters;

/// <summary>The started game without its level flow, for tests that make their own figures.</summary>
internal sealed class FigureRun : IDisposable
{
    public const int Trudge = 1;
    public const int Lob = 2;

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
