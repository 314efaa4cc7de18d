using MoneyContent;
using MoneySharedLogic;
using ObrelEngine.Utils;
using SharedModel;

namespace MoneyModule;

/// <summary>The developer menu's entry that grants or spends any currency.</summary>
public static class MoneyDebug
{
    [DebugMethodArguments]
    public static void AddMoneyArgs(DebugMethodArguments arguments)
    {
        if (arguments.context.FindContent()?.GetMap<MoneyEntry>() is not { Count: > 0 } monies)
            return;
        var types = arguments.AddArgument(ParameterValueType.Custom, "type");
        foreach (var money in monies.Values)
            types.AddValue($"{money.Title} ({money.TechTitle}, {money.Id})", money.Id);
    }

    /// <param name="amount">A positive amount is granted; otherwise it is spent.</param>
    [DebugMethod]
    public static void AddMoney(int type, int amount)
    {
        if (Context.root.TryFindServiceDebug<ISharedCommandsManager>(out var commands))
            commands.Add(new AddMoneyCommand(type, amount, "debug"));
    }
}
