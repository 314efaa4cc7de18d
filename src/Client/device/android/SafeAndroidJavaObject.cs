namespace ObrelEngine.Utils;

/// <summary>A Java object whose calls are traced.</summary>
public sealed class SafeAndroidJavaObject : SafeAndroidEntity
{
    private readonly JavaHandle? object_;

    public SafeAndroidJavaObject(JavaHandle? handle)
        : base(handle?.ToString() ?? nameof(SafeAndroidJavaObject)) => object_ = handle;

    /// <summary>Makes a new object of the class.</summary>
    public SafeAndroidJavaObject(string className, params object?[]? args)
        : base(className) => object_ = Device.JavaBridge.CreateObject(className, Converted(args));

    public override JavaHandle? RawObject => object_;

    protected override string CallWithResultAction => "Start Call";
}
