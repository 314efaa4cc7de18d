using ObrelEngine.Infrastructure;

namespace ObrelEngine.Utils;

/// <summary>
/// Asks for the storage permissions. With both, the preferences lie in the public Downloads folder, where they can be edited
/// from outside the game; else in the player's folder.
/// </summary>
public sealed class AndroidPermissionHelper : IPermissionHelper
{
    private const string WritePermission = "android.permission.WRITE_EXTERNAL_STORAGE";
    private const string ReadPermission = "android.permission.READ_EXTERNAL_STORAGE";

    private TaskQueue? queue_;

    public bool HasPermission => Device.Permissions.IsGranted(WritePermission) && Device.Permissions.IsGranted(ReadPermission);

    public void Ask(Action callback)
    {
        queue_ = new TaskQueue();
        queue_.Add(new GetPermissionAndroidTask(WritePermission));
        queue_.Add(new GetPermissionAndroidTask(ReadPermission));
        queue_.Add(callback);
    }

    public string GetPath() => HasPermission ? GetDownloadsPath(Device.JavaBridge) : Application.PersistentDataPath;

    private static string GetDownloadsPath(IJavaBridge java)
    {
        var environment = java.OpenClass("android.os.Environment");
        JavaHandle? directory = null;
        try
        {
            var name = java.GetStatic<string>(environment, "DIRECTORY_DOWNLOADS");
            directory = java.CallStatic<JavaHandle>(environment, "getExternalStoragePublicDirectory", [name]);
            return java.Call<string>(directory, "getAbsolutePath", []);
        }
        finally
        {
            if (directory is not null)
                java.Release(directory);
            java.Release(environment);
        }
    }
}
