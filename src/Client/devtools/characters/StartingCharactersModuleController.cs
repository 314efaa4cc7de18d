namespace StartingCharacters;

/// <summary>Adds the starting characters to every build but a retail one.</summary>
public sealed class StartingCharactersModuleController : ExecutorAddon
{
    public override void Execute(Context context)
    {
        if (!CompileConstants.RETAIL)
            context.shared.Add<StartingCharactersController>();
    }
}
