namespace Quarn.Engine;

public enum PermissionAnswer { Granted, Denied, DeniedForGood }

/// <summary>The permissions that a phone's user gives to an application, by their platform names.</summary>
public interface IPermissions
{
    bool IsGranted(string permission);

    /// <param name="answered">Called once, on the main thread: inside this call, or in a later frame.</param>
    void Request(string permission, Action<PermissionAnswer> answered);
}

/// <summary>A desktop has no such permissions and no dialog for them, so none is ever granted.</summary>
internal sealed class DesktopPermissions : IPermissions
{
    public bool IsGranted(string permission) => false;

    public void Request(string permission, Action<PermissionAnswer> answered) => answered(PermissionAnswer.DeniedForGood);
}
