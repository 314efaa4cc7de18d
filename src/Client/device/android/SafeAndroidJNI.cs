namespace ObrelEngine.Utils;

/// <summary>Traced JNI calls. A null pointer, which would end the process inside the Java runtime, gives an error line and a result of 0.</summary>
public static class SafeAndroidJNI
{
    private const string NullInFieldAccess = "Attmpt to get static filed on null pointer";

    public static nint CallObjectMethod(nint obj, nint methodId, JniValue[] args) =>
        Refuses(obj, "Attmpt to call method on null pointer") || Refuses(methodId, "Attmpt to call null pointer method")
            ? 0
            : Traced(nameof(CallObjectMethod)).CallObjectMethod(obj, methodId, args);

    public static nint FindClass(string name) => Traced(nameof(FindClass)).FindClass(name);

    public static nint GetStaticFieldID(nint clazz, string name, string sig) =>
        Refuses(clazz, NullInFieldAccess) ? 0 : Traced(nameof(GetStaticFieldID)).GetStaticFieldID(clazz, name, sig);

    public static int GetStaticIntField(nint clazz, nint fieldId) =>
        Refuses(clazz, NullInFieldAccess) || Refuses(fieldId, NullInFieldAccess) ? 0 : Traced(nameof(GetStaticIntField)).GetStaticIntField(clazz, fieldId);

    /// <summary>Logs the error when the pointer is null.</summary>
    internal static bool Refuses(nint pointer, string error)
    {
        if (pointer == 0)
            EngineConsole.Error(error);
        return pointer == 0;
    }

    /// <summary>Writes the trace line, and returns the bridge for the call.</summary>
    internal static IJavaBridge Traced(string operation)
    {
        EngineConsole.Write("JNI " + operation);
        return Device.JavaBridge;
    }
}
