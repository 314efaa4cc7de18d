/*
 * KillLoop starts this in a process of its own and kills it while it runs. The game loads what the
 * last kill left and tells the balance it finds, or Damaged when the two monies differ. After that
 * it queues one bonus in each frame, worth one of both monies, and starts a new save whenever the
 * last has completed. AddBonus has to come before that loop, because the command names the bonus
 * only by its id.
 */
using Bonuses;
using Quarn.Game;
using MoneyContent;
using MoneySharedLogic;
using SaveSystem;
using SharedModel;

namespace Quarn.Benchmarks.Crashes;

/// <summary>Kills the whole game while it gives a bonus of two monies in every frame, and saves. Both balances must stay equal.</summary>
internal static class GameKills
{
    // Rows of its own, which no level touches.
    private const int Bonus = 9000;
    private const int Left = 9001;
    private const int Right = 9002;
    private const int LongestLoading = 600;

    public static int Run(string[] arguments) => KillLoop.Run("game-kills", arguments, PlayUntilKilled);

    private static void PlayUntilKilled(string folder)
    {
        using var host = new HeadlessHost(GameSetup.Options with { DataFolder = folder });
        host.StepUntil(() => LocalData.CheckInitialization(silent: true), LongestLoading);
        LocalData.SetValue("GDPRAccepted", true);
        SaveSystemController? saves = null;
        // Leaving here tells nothing, and KillLoop throws when the output ends without a number.
        if (!host.StepUntil(() => Context.root.TryFindServiceDebug(out saves) && saves.WhenLoaded.IsCompleted, LongestLoading))
            return;

        // As in a window: the disk works while the next frames change the state.
        Background.RunsInDelivery = false;
        var commands = saves!.GetSharedObject<ISharedCommandsManager>();
        int Balance(int money) => MoneyUtils.GetValue(commands.SharedModelManager, money);
        KillLoop.Tell(Balance(Left) == Balance(Right) ? Balance(Left) : KillLoop.Damaged);

        AddBonus(saves.context);
        var saving = Task.CompletedTask;
        while (true)
        {
            commands.Add(new AddBonusCommand { BonusId = Bonus, Silent = true });
            // The balance is taken as the save begins, because it grows while the save runs. A
            // later value would promise more than was stored, and the next start would look like a
            // loss.
            if (saving.IsCompleted && Balance(Left) > 0)
                saving = SaveAndTell(saves, Balance(Left));
            host.Step();
        }
    }

    private static async Task SaveAndTell(SaveSystemController saves, int balance)
    {
        // A save that answers false is not told, so the next start is not held to its balance.
        if (await saves.SaveDurably())
            KillLoop.Tell(balance);
    }

    private static void AddBonus(Context context)
    {
        var content = context.content!;
        var bonus = content.GetMap<BonusEntry>()[Bonus] = new BonusEntry { Id = Bonus };
        bonus.CreateLinks();
        int moneyType = context.GetSharedObject<BonusRoll>().GetTypeId(BonusElementType.Money);
        foreach (int money in (int[])[Left, Right])
        {
            content.GetMap<MoneyEntry>().Add(money, new MoneyEntry { Id = money });
            bonus.Elements.AddItem(new BonusElementsEntry { Type = moneyType, Object = RecordKey.Of(money), Value = 1 });
        }
    }
}
