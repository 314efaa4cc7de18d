using MoneySharedLogic;
using SharedModel;

namespace QuarnSharedModule;

/// <summary>Changes a balance during gameplay: adds a positive value, otherwise spends. It is not logged, because levels send many.</summary>
public sealed class AddMoneyCommand : SharedCommand<AddMoneyCommandController>
{
    public int Id;
    public int Value;
    public int PointId;
    public string Source;
    public int ContinuedEventId;

    public AddMoneyCommand(int id, int value, string source, int continuedEventId, int pointId)
    {
        Id = id;
        Value = value;
        Source = source;
        ContinuedEventId = continuedEventId;
        PointId = pointId;
        Silent = true;
    }
}

public sealed class AddMoneyCommandController : SharedCommandController<AddMoneyCommand>
{
    public override void Execute() => MoneySharedHelper.AddOrSpendMoney(
        Manager, command.Id, command.Value, command.ContinuedEventId, command.PointId, command.Source);
}
