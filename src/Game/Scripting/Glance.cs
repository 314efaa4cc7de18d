using System.Numerics;
using MoneySharedLogic;
using ObjectsInteractionsModule;
using QuarnGameBase;
using SharedModel;

namespace Quarn.Game.Scripting;

/// <summary>
/// A snapshot of what a player knows at one moment: the level's plan with its things and plots, the HUD,
/// and those enemies that are in the picture. Places are the world's x and z.
/// </summary>
/// <param name="Reach">How far from the pit's middle plots take money.</param>
/// <param name="IsUnderAttack">An attack is running, or the clock says that it is about to begin.</param>
internal sealed record Glance(
    double Moment, int PitLevel, float Reach, int BaseDurability, bool IsUnderAttack, Glance.Thing[] Things, Glance.Plot[] Plots, Glance.Enemy[] Enemies)
{
    private const int WarningSeconds = 3;

    /// <summary>An enemy whose attack distance is greater counts as a thrower.</summary>
    private const float LongestArm = 4;

    /// <summary>An item that fits into the pit.</summary>
    public readonly record struct Thing(Vector2 Place, int Money);

    /// <summary>A plot that is open.</summary>
    /// <param name="Cargo">How much the player has of its money.</param>
    public sealed record Plot(int Id, Vector2 Place, int Money, int Due, int Cargo, bool IsUnderPit);

    public sealed record Enemy(int Id, Vector2 Place, int Level, bool Throws);

    public static Glance Take(PlayerQuarn pit, PlayerBase home)
    {
        var objects = Running.Service<QuarnInteractiveObjectsManager>();
        return new Glance(
            Time.UnscaledElapsed,
            pit.Level,
            QuarnInteractionsUtils.GetInteractionRadius(objects.context),
            home.CurrentDurability,
            IsAttack(Running.Service<QuestManager>().CurrentQuest),
            [.. ThingsOf(objects)],
            [.. PlotsOf(objects)],
            [.. EnemiesInView()]);
    }

    private static bool IsAttack(Quest? quest) =>
        quest is DefenceBaseQuest or KillEnemyQuest or WaitTimeQuest || (quest is PrepareDefeneQuest && quest.CompleteValue - quest.ProgressValue <= WarningSeconds);

    private static IEnumerable<Thing> ThingsOf(QuarnInteractiveObjectsManager objects) =>
        from thing in objects.AllResources.Concat(objects.NeutralItems)
        where thing is { IsActive: true, IsGatherable: true, Transform.Position.Y: > 0 }
        select new Thing(Running.OnFloor(thing.Transform!), thing.Entry!.Item.Entry!.MoneyType.Id);

    private static IEnumerable<Plot> PlotsOf(QuarnInteractiveObjectsManager objects)
    {
        objects.TryFindObjectsOfType(out BuildingPointInteractiveObject[] plots);
        var state = Running.Service<SharedModelManager>();
        return from plot in plots
               let money = plot.Entry.MoneyType.Id
               where plot.IsActive
               select new Plot(plot.Id, Running.OnFloor(plot.Hierarchy), money, plot.MoneyLeft, MoneyUtils.GetValue(state, money), plot.HasPlayerInteractor);
    }

    private static IEnumerable<Enemy> EnemiesInView() =>
        from enemy in Running.All<EnemyMobHierarchy>()
        where enemy.MobModel is { IsAlive: true, IsGrabed: false } && Camera.Main!.WorldToViewport(enemy.Transform.Position) is { X: > 0 and < 1, Y: > 0 and < 1, Z: > 0 }
        select new Enemy(enemy.MobModel.MobId, Running.OnFloor(enemy), enemy.MobModel.Level, enemy.MobModel.AttackDistance > LongestArm);
}
