using SharedModel;

namespace MoneySharedLogic;

/// <summary>Changes a balance for developer tools: adds a positive value, otherwise spends. Gameplay uses another command of the same name.</summary>
public sealed class AddMoneyCommand(int id, int value, string source) : SharedCommand<AddMoneyCommandController>
{
    public int Id = id;
    public int Value = value;
    public string Source = source;
}

public sealed class AddMoneyCommandController : SharedCommandController<AddMoneyCommand>
{
    public override void Execute() => MoneySharedHelper.AddOrSpendMoney(Manager, command.Id, command.Value, 0, 0, "DEBUG");
}
