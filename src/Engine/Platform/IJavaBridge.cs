namespace Quarn.Engine;

/// <summary>Calls into the Java runtime of an Android device. Java classes and objects travel as <see cref="JavaHandle"/>, in both directions.</summary>
public interface IJavaBridge
{
    JavaHandle OpenClass(string className);

    JavaHandle CreateObject(string className, object?[] args);

    void Call(JavaHandle target, string method, object?[] args);

    T Call<T>(JavaHandle target, string method, object?[] args);

    void CallStatic(JavaHandle target, string method, object?[] args);

    T CallStatic<T>(JavaHandle target, string method, object?[] args);

    T GetStatic<T>(JavaHandle target, string field);

    nint GetRawClass(JavaHandle handle);

    nint GetRawObject(JavaHandle handle);

    void Release(JavaHandle handle);

    // The raw JNI operations. They check no pointer.
    nint FindClass(string name);

    nint GetMethodID(nint javaClass, string name, string signature);

    nint GetStaticFieldID(nint javaClass, string name, string signature);

    int GetStaticIntField(nint javaClass, nint fieldId);

    JniValue[] CreateJNIArgArray(object?[] args);

    nint CallObjectMethod(nint target, nint methodId, JniValue[] args);
}

/// <summary>A reference to a Java class or object. Whoever receives one releases it through the bridge.</summary>
/// <param name="reference">Has a meaning to the bridge that made the handle only.</param>
public sealed class JavaHandle(string className, nint reference)
{
    public nint Reference => reference;

    public override string ToString() => className;
}

/// <summary>One argument of a raw JNI call: a number or a pointer in 64 bits.</summary>
public readonly record struct JniValue(long Bits);
