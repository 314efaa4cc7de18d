namespace ObrelEngine.Utils;

/// <summary>
/// A Java class or object whose calls are traced in the engine's log, to find the one in which the bridge fails.
/// A call that throws leaves its first line without a "Done" line.
/// </summary>
public abstract class SafeAndroidEntity : IDisposable
{
    private readonly string entityName_;

    protected SafeAndroidEntity(string entityName)
    {
        entityName_ = entityName;
        Log("Create");
    }

    /// <summary>The wrapped Java handle; null where Java has returned null.</summary>
    public abstract JavaHandle? RawObject { get; }

    /// <summary>The word that is logged before an instance call that returns a result.</summary>
    protected virtual string CallWithResultAction => "Call";

    private JavaHandle Handle => RawObject ?? throw new InvalidOperationException($"{entityName_} wraps no Java handle.");

    /// <summary>Replaces each wrapper in the array by its handle.</summary>
    public static void ConvertArgs(object?[]? args)
    {
        for (var i = 0; i < args?.Length; i++)
        {
            if (args[i] is SafeAndroidEntity wrapper)
                args[i] = wrapper.RawObject;
        }
    }

    public void Call(string name, params object?[]? args)
    {
        Log("Call", name);
        Device.JavaBridge.Call(Handle, name, Converted(args));
        Log("Done Call", name);
    }

    public void CallStatic(string name, params object?[]? args)
    {
        Log("CallStatic", name);
        Device.JavaBridge.CallStatic(Handle, name, Converted(args));
        Log("Done CallStatic", name);
    }

    /// <typeparam name="T">A wrapper class wraps the handle that Java returns.</typeparam>
    public T Call<T>(string name, params object?[]? args)
    {
        Log(CallWithResultAction, name);
        var java = Device.JavaBridge;
        return Finish<T>("Done Call", name, IsWrapper<T>() ? java.Call<JavaHandle>(Handle, name, Converted(args)) : java.Call<T>(Handle, name, Converted(args)));
    }

    /// <inheritdoc cref="Call{T}"/>
    public T CallStatic<T>(string name, params object?[]? args)
    {
        Log("CallStatic", name);
        var java = Device.JavaBridge;
        return Finish<T>(
            "Done CallStatic", name, IsWrapper<T>() ? java.CallStatic<JavaHandle>(Handle, name, Converted(args)) : java.CallStatic<T>(Handle, name, Converted(args)));
    }

    /// <inheritdoc cref="Call{T}"/>
    public T GetStatic<T>(string name)
    {
        Log("GetStatic", name);
        var java = Device.JavaBridge;
        return Finish<T>("Done GetStatic", name, IsWrapper<T>() ? java.GetStatic<JavaHandle>(Handle, name) : java.GetStatic<T>(Handle, name));
    }

    public nint GetRawClass()
    {
        Log("GetRawClass");
        return Device.JavaBridge.GetRawClass(Handle);
    }

    public nint GetRawObject()
    {
        Log("GetRawObject");
        return Device.JavaBridge.GetRawObject(Handle);
    }

    public virtual void Dispose()
    {
        Log("Dispose");
        if (RawObject is { } handle)
            Device.JavaBridge.Release(handle);
    }

    /// <summary>The same array after <see cref="ConvertArgs"/>, or an empty one for null.</summary>
    internal static object?[] Converted(object?[]? args)
    {
        ConvertArgs(args);
        return args ?? [];
    }

    protected void Log(string action, string? name = null) => EngineConsole.Write($"{entityName_} {action} {name}");

    private static bool IsWrapper<T>() => typeof(T) == typeof(SafeAndroidJavaClass) || typeof(T) == typeof(SafeAndroidJavaObject);

    private T Finish<T>(string action, string name, object? result)
    {
        Log(action, name);
        if (typeof(T) == typeof(SafeAndroidJavaClass))
            result = new SafeAndroidJavaClass((JavaHandle?)result);
        else if (typeof(T) == typeof(SafeAndroidJavaObject))
            result = new SafeAndroidJavaObject((JavaHandle?)result);
        return (T)result!;
    }
}
