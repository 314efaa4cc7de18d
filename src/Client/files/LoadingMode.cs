namespace ObrelEngine.Infrastructure.FileSystem;

/// <summary>How files and what is made from them are loaded.</summary>
public enum LoadingMode
{
    Undefined = 0,
    Sync = 1,
    AsyncHard = 2,
    AsyncSoft = 3,
}
