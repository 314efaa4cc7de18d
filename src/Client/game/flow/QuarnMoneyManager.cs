using MoneySharedLogic;
using ObjectsInteractionsContentModule;
using ObrelEngine.Utils;
using QuarnGameContent;
using SharedModel;

namespace QuarnGameBase;

/// <summary>The money of a level: resources, which share one capacity, and the coins that its end will pay.</summary>
public sealed class QuarnMoneyManager : MoneyManager
{
    private SharedCommandsManager sharedCommandsManager_ = null!;
    private ISharedModelManager modelManager_ = null!;
    private QuarnSettingsEntry settings_ = null!;

    /// <summary>The currency id of each production item.</summary>
    private int[] resources_ = [];

    /// <summary>An offset that the coins counter adds to the balance. Nothing in this game sets it.</summary>
    public int MoneyToSpend { get; set; }

    /// <summary>Coins earned in this level and not paid yet.</summary>
    public int RewardAmount { get; set; }

    /// <summary>Adds money. A resource is capped at the free cargo capacity.</summary>
    /// <returns><see cref="CommandOutcome.None"/> when there was nothing to add.</returns>
    public CommandOutcome AddMoney(int id, int value, int continuedId, int pointId, string pointType)
    {
        if (resources_.Contains(id))
            value = Math.Min(value, settings_.MaxResourcesCapacity - GetAllResourceValue());
        return value > 0 ? Change(id, value, continuedId, pointId, pointType) : CommandOutcome.None;
    }

    /// <returns><see cref="CommandOutcome.None"/> when there was nothing to spend.</returns>
    public CommandOutcome SpendMoney(int id, int value, int continuedId, int pointId, string pointType) =>
        value > 0 ? Change(id, -value, continuedId, pointId, pointType) : CommandOutcome.None;

    /// <summary>Empties every resource, including those that the level doesn't have: leftovers would take up capacity.</summary>
    public void SpendAllResources()
    {
        foreach (var id in resources_)
            SpendMoney(id, MoneyUtils.GetValue(modelManager_, id), 0, 0, "");
    }

    public int GetAllResourceValue()
    {
        var sum = 0;
        foreach (var id in resources_)
            sum += MoneyUtils.GetValue(modelManager_, id);
        return sum;
    }

    public void AddMoneyToReward(int amount) => RewardAmount += amount;

    /// <summary>Pays the reward. One that could not be paid stays for the next time.</summary>
    public void AddReward()
    {
        var outcome = AddMoney(QuarnGameContentMoney.Coins, RewardAmount, 0, 0, "Reward");
        if (outcome is not (CommandOutcome.Refused or CommandOutcome.Failed))
            RewardAmount = 0;
    }

    /// <summary>Adds money, ignoring the cargo capacity.</summary>
    [DebugMethod]
    public void AddMoneyWithId(int id, int value) => sharedCommandsManager_.Add(new AddMoneyCommand(id, value, "DEBUG"));

    protected override void OnParentInitialized()
    {
        sharedCommandsManager_ = GetSharedObject<SharedCommandsManager>();
        modelManager_ = GetSharedObject<SharedModelManager>();
        context.content!.GetSettings(out settings_!);
        resources_ = [.. context.content.GetMap<ProductionItemsEntry>().Values.Select(item => item.MoneyType.Id)];
    }

    private CommandOutcome Change(int id, int value, int continuedId, int pointId, string pointType)
    {
        ISharedCommand command = new QuarnSharedModule.AddMoneyCommand(id, value, pointType, continuedId, pointId);
        sharedCommandsManager_.Add(command);
        return command.Outcome;
    }
}
