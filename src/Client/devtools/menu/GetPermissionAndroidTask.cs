using ObrelEngine.Infrastructure;

namespace ObrelEngine.Utils;

/// <summary>Asks the user for one Android permission, and completes with any answer. Completes at once where there is nothing to ask.</summary>
public sealed class GetPermissionAndroidTask(string name) : AsynchronousTask
{
    private readonly string permission_ = name;

    public override void Start()
    {
        if (CompileConstants.EDITOR || !CompileConstants.ANDROID || Device.Permissions.IsGranted(permission_))
            Complete();
        else
            Device.Permissions.Request(permission_, _ => Complete());
    }
}
