namespace SharedModel;

public static class SharedCommandsExtensions
{
    /// <summary>
    /// Adds a command and calls back with its outcome once it has run: inside this call, or later when it has to wait for
    /// another command or for a load.
    /// </summary>
    public static void Add(this ISharedCommandsManager commands, ISharedCommand command, Action<CommandOutcome> finished)
    {
        commands.CommandFinished += OnFinished;
        commands.Add(command);

        void OnFinished(ISharedCommand other)
        {
            if (other != command)
                return;
            commands.CommandFinished -= OnFinished;
            finished(command.Outcome);
        }
    }
}
