/*
 * Tracks a LoadFileTask's progress; Start resumes a started load only from Stopped.
 */
namespace ObrelEngine.Infrastructure.FileSystem;

public enum LoadState
{
    Idle = 0,
    Stopped = 1,
    Loading = 2,
    Loaded = 3,
    Unloaded = 4,
    Errored = 5,
}
