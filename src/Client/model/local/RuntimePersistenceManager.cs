/// <summary>Gives <see cref="PersistenceManager"/> the folders of the running game. Each kind of content has its own.</summary>
public static class RuntimePersistenceManager
{
    public static void Init()
    {
        PersistenceManager.filesDirectory = GetAbsoluteDirectory();
        PersistenceManager.Init();
    }

    /// <summary>Sets the settings folder, and returns the folder for the other files.</summary>
    public static string GetAbsoluteDirectory()
    {
        PersistenceManager.directory = IOUtils.Combine(Application.PersistentDataPath, NameOf("Settings"));
        return CompileConstants.PLATFORM_IS_WIN
            ? IOUtils.Combine(Application.DataPath, "..", NameOf("Files"))
            : IOUtils.Combine(Application.PersistentDataPath, NameOf("Files"));
    }

    private static string NameOf(string kind) => (CompileConstants.EDITOR ? "editor" : "") + kind + CompileConstants.CONTENT_TYPE;
}
