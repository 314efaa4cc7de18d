using SharedModel;

namespace MoneySharedLogic;

/// <summary>Changes a balance for developer tools: adds above 0, else spends. The game itself uses its own command of this name.</summary>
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
