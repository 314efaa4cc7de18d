namespace ObrelEngine.Utils;

/// <summary>Prepares the calls of <see cref="SafeAndroidJNI"/>, traced and guarded in the same way.</summary>
public static class SafeAndroidJNIHelper
{
    public static nint GetMethodID(nint javaClass, string methodName, string sig) =>
        SafeAndroidJNI.Refuses(javaClass, "Attmpt to get static method on null pointer")
            ? 0
            : SafeAndroidJNI.Traced(nameof(GetMethodID)).GetMethodID(javaClass, methodName, sig);

    public static JniValue[] CreateJNIArgArray(object?[]? args) =>
        SafeAndroidJNI.Traced(nameof(CreateJNIArgArray)).CreateJNIArgArray(SafeAndroidEntity.Converted(args));
}
