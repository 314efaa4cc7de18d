using System.Reflection;

namespace ObrelEngine.Utils;

/// <summary>One method marked with <see cref="DebugMethodAttribute"/>: its caption, the editors of its arguments, and its call.</summary>
public sealed class DebugMethodController
{
    /// <summary>The text that a label method returned last.</summary>
    public string? label;

    /// <summary>The caption with the filter's matches in bold. The menu makes it when it first draws the row.</summary>
    public string? content;
    public readonly Color? color;
    public readonly string guiName;
    public readonly MethodInfo info;

    /// <summary>True for a method that returns a string and has no parameters: it is called in every pass and drawn as a label.</summary>
    public readonly bool guiLabel;
    public readonly string name;

    /// <summary>One entry for each parameter whose type has an editor. Null for a method without parameters.</summary>
    public readonly List<ArgumentsList>? arguments;
    public readonly string typeName;

    /// <summary>Preset rows are listed in the method's tab, not only when the filter finds them.</summary>
    public bool showUnfiltered;

    private readonly Type declaringType_;
    private readonly DebugEnvironment environment_;

    /// <param name="editorKinds">The editor classes by the name of the type that they edit.</param>
    public DebugMethodController(DebugEnvironment environment, Dictionary<string, Type> editorKinds, MethodInfo method)
    {
        environment_ = environment;
        info = method;
        declaringType_ = method.DeclaringType!;
        typeName = declaringType_.Name;
        name = method.Name;
        if (CompileConstants.EDITOR)
            RejectOverloads();

        var parameters = method.GetParameters();
        guiLabel = method.ReturnType == typeof(string) && parameters.Length == 0;
        Attribute = method.GetCustomAttribute<DebugMethodAttribute>()!;
        color = Attribute.color switch
        {
            null => null,
            [var r, var g, var b] => new Color(r, g, b, 1),
            [var r, var g, var b, var a, ..] => new Color(r, g, b, a),
            _ => Color.Black,
        };

        var baseKey = $"{typeName}.{name}";
        guiName = string.IsNullOrEmpty(Attribute.name) ? baseKey : Attribute.name;
        if (parameters.Length == 0)
            return;
        arguments = new List<ArgumentsList>(parameters.Length);
        foreach (var parameter in parameters)
        {
            if (editorKinds.TryGetValue(parameter.ParameterType.Name, out var kind))
                arguments.Add(new ArgumentsList(CreateEditor(kind, parameter, baseKey)));
        }
    }

    public DebugMethodAttribute Attribute { get; }

    public string? Tooltip => Attribute.tooltip;

    public float Sort => Attribute.sort;

    public DebugMethodCategory Category => Attribute.category;

    /// <summary>Calls the method with the row's values. Never throws: a failure is reported, also that of a task which ends later.</summary>
    /// <param name="row">May be null for a method without parameters.</param>
    public async void Invoke(DebugMethodMeta? row)
    {
        try
        {
            var target = info.IsStatic ? null : FindOrCreateService();
            var values = arguments?.Select((editors, index) => GetArgumentValue(row, index, editors)).ToArray();
            var result = Call(info, target, values);
            if (guiLabel)
                label = (string?)result;
            else if (result is Task task)
                await task;
        }
        catch (Exception failure)
        {
            Exc.Report(ExcMap.RUNTIME_ERROR, exc: failure);
        }
    }

    public void RestoreArgumentValues()
    {
        foreach (var editor in arguments?.SelectMany(editors => editors.list) ?? [])
            editor.TryRestore();
    }

    /// <summary>Drops the presets.</summary>
    public void ClearUserValues() => arguments?.ForEach(editors => editors.ClearPresets());

    /// <summary>Takes the presets of a provider. One that fails, or whose service is missing, adds nothing.</summary>
    public void AddUserArguments(MethodInfo provider, Context context)
    {
        if (!TryGetTarget(provider, context, out var target))
            return;
        var offered = new DebugMethodArguments { context = context };
        try
        {
            Call(provider, target, [offered]);
        }
        catch (Exception)
        {
            // Providers run whenever the menu loads, also before the state that they read exists.
            return;
        }

        showUnfiltered = offered.showUnfiltered;
        foreach (var (editors, argument) in (arguments ?? []).Zip(offered.arguments))
            editors.AddPresets(argument?.values ?? []);
    }

    /// <summary>The value for one argument. It is stored for the next run unless the row fixes it.</summary>
    public object? GetArgumentValue(DebugMethodMeta? row, int index, ArgumentsList editors)
    {
        if (row?.fixedValue is { } preset && index == row.argumentIndex)
            return preset.Value;
        if (row?.inputValues?[index] is { } own)
            editors.First.TryRead(own);
        editors.First.TrySave();
        return editors.First.Value;
    }

    /// <summary>Finds the service on which a provider runs, and never creates one. A static provider needs none.</summary>
    public bool TryGetTarget(MethodInfo provider, Context context, out object? target)
    {
        target = null;
        return provider.IsStatic
            || context.TryFindServiceInChildrenDebug(declaringType_, out target)
            || Context.root?.TryFindServiceInChildrenDebug(declaringType_, out target) == true;
    }

    private static object? Call(MethodInfo method, object? target, object?[]? values) =>
        method.Invoke(target, BindingFlags.DoNotWrapExceptions, null, values, null);

    private object FindOrCreateService()
    {
        var context = Context.root ?? environment_.context;
        if (context.TryFindServiceInChildrenDebug(declaringType_, out var service))
            return service;

        // Made now, it would miss the content, and its registration would keep the start-up from making the real one.
        if (LoadingStatusChangedEvent.IsLoading)
            throw new InvalidOperationException($"{guiName} cannot run while the game is loading: there is no {typeName} yet.");
        return context.shared.Add(declaringType_);
    }

    private DebugArgumentController CreateEditor(Type kind, ParameterInfo parameter, string baseKey)
    {
        var editor = (DebugArgumentController)Activator.CreateInstance(kind)!;
        editor.SetEnvironment(environment_);
        editor.argumentName = parameter.Name!;
        editor.index = parameter.Position;
        editor.key = $"{baseKey}.{parameter.Name}";
        return editor;
    }

    private void RejectOverloads()
    {
        try
        {
            declaringType_.GetMethod(name, DebugMethodCaller.AnyMethod);
        }
        catch (AmbiguousMatchException)
        {
            Log.Error("Problem with method {0}.{1}, probably similar overloads. Please kindly leave only one overload, thank you!", typeName, name);
            throw;
        }
    }
}
