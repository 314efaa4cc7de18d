namespace SharedCommand;

/// <summary>What the tables of commands and the log need to know about a command.</summary>
public interface IBaseSharedCommand
{
    /// <summary>The class name without its namespace. Handlers are found by it.</summary>
    string Name { get; }

    /// <summary>When true, the command is not logged.</summary>
    bool Silent { get; set; }
}

public interface ICommandController;
