/*
 * Wraps a class handle, given or opened by name, for the traced calls of SafeAndroidEntity.
 */
namespace ObrelEngine.Utils;

/// <summary>A Java class whose calls are traced.</summary>
public sealed class SafeAndroidJavaClass : SafeAndroidEntity
{
    private readonly JavaHandle? object_;

    public SafeAndroidJavaClass(JavaHandle? handle)
        : base(handle?.ToString() ?? nameof(SafeAndroidJavaClass)) => object_ = handle;

    /// <summary>
    /// The base constructor logs "Create" first, so that line remains if OpenClass throws.
    /// </summary>
    public SafeAndroidJavaClass(string className)
        : base(className) => object_ = Device.JavaBridge.OpenClass(className);

    public override JavaHandle? RawObject => object_;
}
