using System.Reflection;

namespace ObrelEngine.Utils;

/// <summary>
/// The registry of the debug menu: collects the marked methods and turns them into rows. It starts loading when it is made, on the main thread,
/// and has loaded by the end of its constructor if the scanner completes synchronously.
/// </summary>
public sealed class DebugMethodCaller
{
    internal const BindingFlags AnyMethod = BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic;

    /// <summary>The debug methods, ordered by sort value, class name and method name.</summary>
    public readonly List<DebugMethodController> methods = [];

    /// <summary>All rows: the plain ones, then those of the presets. Valid once <see cref="loaded"/> is set.</summary>
    public readonly List<DebugMethodMeta> methodsWithArguments = [];

    /// <summary>The providers of presets.</summary>
    public readonly List<MethodInfo> argumentMethods = [];
    public readonly DebugMethodCategory[] categories = Enum.GetValues<DebugMethodCategory>();
    public bool loaded;

    /// <summary>The loading progress, from 0 to 1.</summary>
    public float progress;

    private readonly Dictionary<string, Type> parameterControllerMap_;
    private readonly Queue<Action> loadTasks_ = [];
    private readonly DebugEnvironment environment_;
    private int total_;

    public DebugMethodCaller(DebugEnvironment environment)
    {
        environment_ = environment;
        Scanner.TrySetEditorNextCall(true);
        parameterControllerMap_ = Scanner.GetTypesMapByNameSafe<DebugArgumentControllerBase>();

        var args = new ScannerArgs { flags = AnyMethod, progressHandler = HandleProgress, callback = HandleScanResult };
        loadTasks_.Enqueue(() => Request<DebugMethodAttribute>(args));
        loadTasks_.Enqueue(() => Request<DebugMethodArgumentsAttribute>(args));
        total_ = loadTasks_.Count;
        Push();
    }

    /// <summary>Raised when the loading progresses, possibly on the scanner's thread.</summary>
    public event Action? Progressed;

    private IAssemblyScanner Scanner => environment_.context.assemblyScanner;

    /// <summary>Asks the providers for their presets again, and rebuilds the rows.</summary>
    public void Link()
    {
        methodsWithArguments.Clear();
        foreach (var controller in methods)
        {
            controller.ClearUserValues();
            foreach (var provider in argumentMethods)
            {
                if (provider.DeclaringType == controller.info.DeclaringType && provider.Name.Contains(controller.name, StringComparison.Ordinal))
                    controller.AddUserArguments(provider, environment_.context);
            }

            methodsWithArguments.Add(new DebugMethodMeta { controller = controller, hash = (controller.guiName + controller.Tooltip).ToLowerInvariant() });
        }

        methods.ForEach(AddArgumentsHash);
    }

    public void Call(DebugMethodMeta row) => row.controller.Invoke(row);

    private static int Compare(DebugMethodController a, DebugMethodController b)
    {
        var order = a.Sort.CompareTo(b.Sort);
        if (order == 0)
            order = string.CompareOrdinal(a.typeName, b.typeName);
        return order == 0 ? string.CompareOrdinal(a.name, b.name) : order;
    }

    private void Request<T>(ScannerArgs args) where T : Attribute
    {
        Scanner.TrySetEditorNextCall(true);
        Scanner.GetMethodsWithAttribute<T>(args);
    }

    private void Push()
    {
        if (loadTasks_.TryDequeue(out var step))
        {
            step();
            return;
        }

        Progressed?.Invoke();
        total_ = 0;
        Link();
        loaded = true;
    }

    private void HandleProgress(float ofStep)
    {
        progress = total_ == 0 ? ofStep : (total_ - loadTasks_.Count - 1 + ofStep) / total_;
        Progressed?.Invoke();
    }

    private void HandleScanResult(ScannerArgs args)
    {
        // Providers read the game's state, so linking belongs on the main thread.
        if (!MainThread.IsCurrent)
        {
            MainThread.Post(() => HandleScanResult(args));
            return;
        }

        Enqueue(args.methods);
        Push();
    }

    private void Enqueue(List<MethodInfo?> found)
    {
        // A scan by reflection finds an inherited method once for each subclass.
        foreach (var method in found.OfType<MethodInfo>().DistinctBy(method => method.MethodHandle))
        {
            if (method.IsDefined(typeof(DebugMethodArgumentsAttribute)))
                argumentMethods.Add(method);
            else
                methods.Add(new DebugMethodController(environment_, parameterControllerMap_, method));
        }

        methods.StableSort(Compare);
    }

    /// <summary>Adds a row for each preset of the first argument that has more than one.</summary>
    private void AddArgumentsHash(DebugMethodController controller)
    {
        if (controller.arguments is not { } arguments)
            return;
        var position = arguments.FindIndex(editors => editors.list.Count > 1);
        if (position < 0)
            return;
        foreach (var editor in arguments[position].list)
        {
            methodsWithArguments.Add(new DebugMethodMeta
            {
                controller = controller,
                argumentIndex = position,

                // The first editor is the plain row's, too: what is typed there must not change the preset.
                fixedValue = editor == arguments[position].First ? editor.Copy() : editor,
                inputValues = new object?[arguments.Count],
                hash = FormattableString.Invariant($"{controller.guiName}{editor.valueName}{editor.Value}").ToLowerInvariant(),
            });
        }
    }
}
