using System.Numerics;
using MoneySharedLogic;
using ObjectsInteractionsModule;
using Quarn.Game.Scripting;
using Quarn.Game.Tests.Level;
using QuarnBuildingModule;
using QuarnGameBase;
using QuarnGameUI;
using SharedModel;
using Uimodule;

namespace Quarn.Game.Tests;

/// <summary>Somebody who plays the game, with the numbers of <see cref="PinnedRows"/>, and what there is to see.</summary>
internal sealed class Playthrough : IDisposable
{
    public const int Moss = QuarnGameContentMoney.GreenSphere;
    public const int Ember = QuarnGameContentMoney.RedSphere;
    public const int Coins = QuarnGameContentMoney.Coins;
    public const int Trudge = 1;
    public const int Lob = 2;

    /// <summary>A mob row that no pinned wave uses, so its files are not in memory in the second level.</summary>
    public const int Flanker = 3;

    /// <summary>What a window gives the game of a frame that took longer.</summary>
    private const float LongestFrame = 0.1f;

    /// <summary>Nothing has happened yet.</summary>
    /// <param name="data">The player's folder; a new one when absent.</param>
    public Playthrough(string? data = null)
        : this(GameSetup.Options with { DataFolder = data })
    {
    }

    public Playthrough(HostOptions options)
        : this(new HeadlessHost(options with { Seed = 7, Texts = PinnedRows.With(options.Texts) }))
    {
        Scenes.Loaded += (_, _) => LevelSteps.OrderPlots();
    }

    /// <summary>Plays a game that somebody else has started.</summary>
    public Playthrough(HeadlessHost host)
    {
        Host = host;
        Player = new ScriptedPlayer(Host.Input);
    }

    public HeadlessHost Host { get; }

    public ScriptedPlayer Player { get; }

    /// <summary>How long this machine takes for the next frame, in real seconds.</summary>
    public Func<float> FrameSeconds { get; set; } = () => 1 / 60f;

    public Context Permanent => Context.root.TryFindContext("Permanent", out var found) ? found : throw new InvalidOperationException();

    public PlayerQuarn Pit => Service<QuarnPrototypeToSharedBridge>().PlayerQuarn!;

    public Vector2 PitPlace => new(Pit.Transform.Position.X, Pit.Transform.Position.Z);

    public PlayerBase Base => Service<QuarnPrototypeToSharedBridge>().PlayerBase!;

    /// <summary>Those that live.</summary>
    public List<EnemyMobModel> Enemies => [.. Service<QuarnMobsManager>().Enemies.Values.Where(enemy => enemy.IsAlive)];

    /// <summary>The name of the level that is seen.</summary>
    public string Level => Pit.SceneObject.Scene.Name;

    public int LevelCount => Permanent.content!.GetMap<QuarnGameContent.QuarnLevelsEntry>().Values.Count(level => level.IsActiveBool);

    /// <summary>0 for none.</summary>
    public int Quest => Service<QuestManager>().CurrentQuest?.QuestID ?? 0;

    /// <summary>0 for none.</summary>
    public int Window => Service<WindowsManager>().CurrentWindow;

    /// <summary>The game with the shipped content, without <see cref="PinnedRows"/>. Nothing has happened yet.</summary>
    public static Playthrough Shipped(string? data = null) =>
        new(new HeadlessHost(GameSetup.Options with { DataFolder = data, Seed = 7, Texts = new Dictionary<string, string> { ["LocalPatch"] = "{}" } }));

    /// <summary>A new player who has accepted the terms and sees the start window.</summary>
    /// <param name="level">Its place in the order.</param>
    public static Playthrough AtStartOf(int level = 0) => new Playthrough().After(game =>
    {
        game.AcceptTerms();
        game.WaitFor("Play");
        if (level != 0)
            game.JumpTo(level);
    });

    /// <summary>The same, after Play.</summary>
    public static Playthrough In(int level = 0) => AtStartOf(level).After(static game =>
    {
        game.Click("Play");
        game.Wait(0.5f);
    });

    /// <summary>Those that lie in the level, or fall.</summary>
    public static List<ResourceItem> Things()
    {
        var things = new List<ResourceItem>();
        Scenes.FindAll(things);
        return things;
    }

    public T Service<T>() where T : class, IContextInstance =>
        Permanent.GetSharedObject<T>(allowLazy: false) ?? throw new InvalidOperationException($"There is no {typeof(T).Name}.");

    public int Money(int id) => MoneyUtils.GetValue(Service<SharedModelManager>(), id);

    /// <param name="building">Its name in the level's description.</param>
    public int Grade(string building) => Service<BuildingsManager>().TryGetRoom($"{Level} {building}", out var found) ? found.Grade : -1;

    public void Step(int frames = 1)
    {
        for (; frames > 0; frames--)
        {
            var seconds = FrameSeconds();
            Host.Hang(Math.Max(seconds - LongestFrame, 0));
            Host.Step(1, Math.Min(seconds, LongestFrame));
        }
    }

    /// <summary>Fails with the errors so far when the step cannot be done.</summary>
    public void Do(IEnumerable<Frame> step)
    {
        try
        {
            foreach (var _ in step)
                Step();
        }
        catch (TimeoutException failure)
        {
            Assert.Fail(string.Join('\n', GameRun.Errors().Prepend(failure.Message)));
        }
    }

    public void Click(string element) => Do(Player.Click(element));

    public void AcceptTerms()
    {
        Click("Accept");
        Click("Continue");
    }

    public void Wait(float seconds) => Do(ScriptedPlayer.Wait(seconds));

    public void WaitFor(string element, float seconds = 30) => Do(ScriptedPlayer.WaitFor(element, seconds));

    public void WaitUntil(Func<bool> condition, float seconds = 30) => Do(ScriptedPlayer.WaitUntil(condition, "a condition", seconds));

    public void SteerTo(Vector3 place) => Do(Player.SteerTo(new Vector2(place.X, place.Z)));

    /// <summary>Swallows whatever is nearest until there is so much of this money, in the cargo or paid to plots in passing.</summary>
    public void Gather(int money, int amount)
    {
        while (Money(money) + this.Plots().Where(plot => plot.Entry.MoneyType.Id == money).Sum(plot => plot.MoneySpent) < amount)
        {
            Do(Player.Swallow(1));
            Wait(1.5f);
        }
    }

    /// <summary>Kills each enemy as it comes, and skips what a pit has to do, until the level has ended.</summary>
    public void HoldOut()
    {
        // Most quests say how many seconds they last.
        var seconds = Service<QuarnLevelsProvider>().CurrentLevel.QuarnQuestSettings.Sum(quest => quest.CompleteValue);
        WaitUntil(() =>
        {
            Enemies.ForEach(enemy => enemy.Remove());
            if (Service<QuestManager>().CurrentQuest is CollectResourcesQuest or BuildTurretQuest)
                Service<QuestManager>().TryActivateNextQuest();
            return Window == QuarnGameUiWindows.WinDefeatWindow;
        }, seconds + 200);
    }

    /// <summary>Ends all quests at once.</summary>
    public void Win()
    {
        while (Service<QuestManager>().TryActivateNextQuest())
        {
        }
    }

    /// <summary>Spawns an enemy, and waits until it is there.</summary>
    /// <param name="kind">The id of both its mob row and its enemy row.</param>
    /// <param name="thinks">False switches its AI off, so that it stays where it is put.</param>
    public EnemyMobModel Spawn(Vector3 place, int kind = Trudge, int level = 1, bool thinks = true)
    {
        EnemyMobModel? spawned = null;
        Service<QuarnMobsManager>().SpawnMob(kind, kind, place, Vector3.Zero, level, activate: true, roomType: 0, enemy =>
        {
            spawned = enemy;
            enemy.Hierarchy.ai!.SetEnabled(thinks);
        });
        WaitUntil(() => spawned is not null);
        return spawned!;
    }

    public void LoseBase() => Base.SetDamage(Base.CurrentDurability);

    /// <summary>From the result to the start window of what follows.</summary>
    public void GoOn()
    {
        Click("Next");
        WaitFor("Play");
    }

    public void JumpTo(int level)
    {
        var before = Pit;
        Service<QuarnLevelsProvider>().LoadQuarnLevel(level);
        WaitUntil(() => !before.Exists() && Pit.Exists());
        WaitFor("Play");
    }

    public void Dispose() => Host.Dispose();
}
