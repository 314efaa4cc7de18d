using MoneySharedLogic;
using Quarn.Client.Tests.Core;
using SharedModel;
using SharedModelBase;

namespace Quarn.Client.Tests.Model;

/// <summary>A player's state that commands can change, without the rest of the game.</summary>
internal sealed class PlayerState : IDisposable
{
    public readonly Playground Playground;
    public readonly Reports Reports = new();
    public readonly SharedModelManager Records;
    public readonly SharedCommandsManager Commands;

    public PlayerState(string? data = null)
    {
        Playground = new Playground(data: data);
        new ShardLogicAddon().Execute(Context);
        Records = Context.shared.Get<SharedModelManager>();
        Commands = Context.shared.Get<SharedCommandsManager>();
    }

    public Context Context => Playground.permanent;

    public int Money(int id) => MoneyUtils.GetValue(Records, id);

    /// <summary>Runs steps as one command.</summary>
    public Act Do(Action<ISharedModelManager> execute)
    {
        var act = new Act { execute = execute };
        Commands.Add(act);
        return act;
    }

    public void Dispose()
    {
        Playground.Dispose();
        Reports.Dispose();
    }
}

/// <summary>A command whose steps are given with it.</summary>
internal sealed class Act : SharedCommand<ActController>
{
    public string name = "";
    public Action<ISharedModelManager>? execute;
    public Func<bool>? validate;
}

internal sealed class ActController : SharedCommandController<Act>
{
    public override void Execute() => command.execute?.Invoke(Manager);

    public override bool Validate(out ExceptionArgs exception)
    {
        exception = default;
        return command.validate?.Invoke() ?? true;
    }
}
