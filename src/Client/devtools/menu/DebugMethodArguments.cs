namespace ObrelEngine.Utils;

public enum ParameterValueType
{
    Default = 0,
    File = 1,
    Directory = 2,
    Custom = 3,
}

/// <summary>Values that the developer menu offers for the parameters of a command, in their order.</summary>
public sealed class DebugMethodArguments
{
    /// <summary>The presets of each parameter. A null entry leaves its parameter to the plain editor.</summary>
    public readonly List<DebugMethodArgument?> arguments = [];

    /// <summary>Show a row for each value in the command's own tab, too.</summary>
    public bool showUnfiltered;

    /// <summary>The context of the debug menu.</summary>
    public Context context = null!;

    /// <summary>Describes the next parameter.</summary>
    public DebugMethodArgument AddArgument(ParameterValueType type, string name)
    {
        var argument = new DebugMethodArgument(type, name);
        arguments.Add(argument);
        return argument;
    }

    public void Skip() => arguments.Add(null);
}

public sealed class DebugMethodArgument(ParameterValueType type, string name)
{
    public readonly ParameterValueType type = type;
    public readonly string name = name;
    public readonly List<DebugMethodArgumentValue> values = [];

    /// <param name="value">Defaults to the name.</param>
    public DebugMethodArgumentValue AddValue(string name, object? value = null)
    {
        var added = new DebugMethodArgumentValue(name, value);
        values.Add(added);
        return added;
    }
}

public readonly struct DebugMethodArgumentValue(string name, object? value = null)
{
    public readonly object value = value ?? name;
    public readonly string name = name;
}
