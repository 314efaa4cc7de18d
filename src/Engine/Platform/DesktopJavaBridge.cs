/*
 * Stands in for the Java bridge on a desktop, so that Device.JavaBridge holds an object from the
 * start and again after a reset of the statics. A call therefore fails with a
 * PlatformNotSupportedException that names the reason, not with a null reference.
 */
namespace Quarn.Engine;

/// <summary>A desktop has no Java runtime: every operation throws.</summary>
internal sealed class DesktopJavaBridge : IJavaBridge
{
    public JavaHandle OpenClass(string className) => throw NoJava();

    public JavaHandle CreateObject(string className, object?[] args) => throw NoJava();

    public void Call(JavaHandle target, string method, object?[] args) => throw NoJava();

    public T Call<T>(JavaHandle target, string method, object?[] args) => throw NoJava();

    public void CallStatic(JavaHandle target, string method, object?[] args) => throw NoJava();

    public T CallStatic<T>(JavaHandle target, string method, object?[] args) => throw NoJava();

    public T GetStatic<T>(JavaHandle target, string field) => throw NoJava();

    public nint GetRawClass(JavaHandle handle) => throw NoJava();

    public nint GetRawObject(JavaHandle handle) => throw NoJava();

    /// <summary>
    /// OpenClass and CreateObject never return here, so no handle of this bridge's own can need a
    /// release.
    /// </summary>
    public void Release(JavaHandle handle) => throw NoJava();

    public nint FindClass(string name) => throw NoJava();

    public nint GetMethodID(nint javaClass, string name, string signature) => throw NoJava();

    public nint GetStaticFieldID(nint javaClass, string name, string signature) => throw NoJava();

    public int GetStaticIntField(nint javaClass, nint fieldId) => throw NoJava();

    public JniValue[] CreateJNIArgArray(object?[] args) => throw NoJava();

    public nint CallObjectMethod(nint target, nint methodId, JniValue[] args) => throw NoJava();

    /// <summary>
    /// Returns the exception instead of throwing it: "throw NoJava()" can then be the whole body of
    /// a method of any return type, T included.
    /// </summary>
    private static PlatformNotSupportedException NoJava() => new("Java can be called on Android only.");
}
