using SharedModel;

namespace AbTestsSharedModule;

/// <summary>Puts the player into an A/B test, or into none with 0.</summary>
public sealed class InitAbTestCommand(int abTestId) : SharedCommand<InitAbTestCommandController>
{
    public int abTestId = abTestId;
}

public sealed class InitAbTestCommandController : SharedCommandController<InitAbTestCommand>
{
    public override void Execute()
    {
        var player = Manager.GetNode<AbTestSharedModel>();
        player.AbTestId = command.abTestId;
        player.Initialized = true;
    }
}
