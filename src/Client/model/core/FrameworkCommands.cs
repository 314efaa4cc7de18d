using SharedModel;

namespace SharedModelBase;

/// <summary>Advances a named random bag by one.</summary>
public sealed class PushRandomBagCommand(string key) : SharedCommand<PushRandomBagCommandController>
{
    public string key = key;
}

public sealed class PushRandomBagCommandController : SharedCommandController<PushRandomBagCommand>
{
    public override void Execute() => Manager.GetOrAddNode<RandomBagSharedModel>(command.key).Index++;
}

/// <summary>Restarts a named random bag, with the game's time as its seed.</summary>
public sealed class SetRandomBagCommand(string key) : SharedCommand<SetRandomBagCommandController>
{
    public string key = key;
}

public sealed class SetRandomBagCommandController : SharedCommandController<SetRandomBagCommand>
{
    public override void Execute()
    {
        var bag = Manager.GetOrAddNode<RandomBagSharedModel>(command.key);
        bag.Seed = TimeManager.CurrentTimestamp;
        bag.Index = 0;
    }
}

/// <summary>Stores the content version that the state was last used with, and the one that it was migrated to. 0 and below leave a value alone.</summary>
public sealed class SetVersionsCommand(int deployVersion, int migrationVersion) : SharedCommand<SetVersionsCommandController>
{
    public int DeployVersion_ = deployVersion;
    public int MigrationVersion_ = migrationVersion;
}

public sealed class SetVersionsCommandController : SharedCommandController<SetVersionsCommand>
{
    public override void Execute()
    {
        var user = Manager.GetNode<SharedUserModelSharedModel>();
        if (command.DeployVersion_ > 0)
            user.LastDeploy = command.DeployVersion_;
        if (command.MigrationVersion_ > 0)
            user.LastMigrationDeploy = command.MigrationVersion_;
    }
}
