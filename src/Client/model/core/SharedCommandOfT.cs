namespace SharedModel;

/// <summary>
/// Base of all commands. A command holds its parameters in public fields; <typeparamref name="T"/> is its controller, which
/// does the work.
/// </summary>
public abstract class SharedCommand<T> : ISharedCommand where T : class, ISharedCommandController, new()
{
    private readonly T controller_ = new();

    protected SharedCommand() => controller_.Command = this;

    public virtual ISharedCommandController Controller => controller_;

    public virtual string Name => GetType().Name;

    public virtual bool Silent { get; set; }

    public CommandOutcome Outcome { get; private set; }

    CommandOutcome ISharedCommand.Outcome
    {
        get => Outcome;
        set => Outcome = value;
    }
}
