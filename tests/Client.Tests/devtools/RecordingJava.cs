/*
 * Stands in for Java in the tests: each operation returns a fixed result and writes one line that
 * starts with "java" to the engine's log. Record writes the line and hands the result back, while
 * Result picks a value by the type the caller wants.
 */
namespace Quarn.Client.Tests.Devtools;

/// <summary>A Java bridge that writes each operation into the engine's log, where its order among the trace lines shows.</summary>
internal sealed class RecordingJava : IJavaBridge
{
    /// <summary>
    /// Serves as number, pointer and handle reference alike, so a test can tell a real answer from
    /// the 0 of a refused call.
    /// </summary>
    public const int Number = 7;

    public JavaHandle OpenClass(string className) => Record(new JavaHandle(className, Number), "open", className);

    /// <summary>
    /// The arguments are spread into the list, so they print flat, as in "java new(Thing, Type)".
    /// </summary>
    public JavaHandle CreateObject(string className, object?[] args) => Record(new JavaHandle(className, Number), "new", [className, .. args]);

    /// <summary>
    /// Goes through the typed call, so it writes the same line and fails for the same name.
    /// </summary>
    public void Call(JavaHandle target, string method, object?[] args) => Call<int>(target, method, args);

    /// <summary>
    /// Result is evaluated before Record is entered, so a call of "fail" throws without leaving a
    /// line.
    /// </summary>
    public T Call<T>(JavaHandle target, string method, object?[] args) => Record(Result<T>(method), "call", [target, method, .. args]);

    public void CallStatic(JavaHandle target, string method, object?[] args) => CallStatic<int>(target, method, args);

    public T CallStatic<T>(JavaHandle target, string method, object?[] args) => Record(Result<T>(method), "static", [target, method, .. args]);

    public T GetStatic<T>(JavaHandle target, string field) => Record(Result<T>(field), "field", target, field);

    public nint GetRawClass(JavaHandle handle) => Record(handle.Reference, "class pointer", handle);

    public nint GetRawObject(JavaHandle handle) => Record(handle.Reference, "object pointer", handle);

    public void Release(JavaHandle handle) => Record(0, "release", handle);

    public nint FindClass(string name) => Record(Number, "find", name);

    public nint GetMethodID(nint javaClass, string name, string signature) => Record(Number, "method id", javaClass, name, signature);

    public nint GetStaticFieldID(nint javaClass, string name, string signature) => Record(Number, "field id", javaClass, name, signature);

    public int GetStaticIntField(nint javaClass, nint fieldId) => Record(Number, "int field", javaClass, fieldId);

    /// <summary>
    /// The array has the right length but its entries keep their default values; the arguments
    /// appear only in the log line.
    /// </summary>
    public JniValue[] CreateJNIArgArray(object?[] args) => Record(new JniValue[args.Length], "array", args);

    public nint CallObjectMethod(nint target, nint methodId, JniValue[] args) => Record(Number, "raw call", target, methodId);

    /// <summary>
    /// The cast of the number to object gives the branches a common type. Unboxing is exact: int
    /// works, but a T such as long would end in an InvalidCastException.
    /// </summary>
    private static T Result<T>(string member) => (T)(member == "fail" ? throw new InvalidOperationException("Java has failed.")
        : typeof(T) == typeof(JavaHandle) ? new JavaHandle("Result", Number)
        : typeof(T) == typeof(string) ? $"<{member}>"
        : (object)Number);

    /// <summary>
    /// Values are printed by their own ToString, and a null leaves an empty place between the
    /// commas.
    /// </summary>
    private static T Record<T>(T result, string operation, params object?[] values)
    {
        EngineConsole.Write($"java {operation}({string.Join(", ", values)})");
        return result;
    }
}
