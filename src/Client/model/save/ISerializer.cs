namespace SaveSystem;

/// <summary>Serializes the player's state to and from the text of the save file, and stores it on the device.</summary>
public interface ISerializer
{
    string Serialize(object data);

    /// <summary>Serializes the data synchronously and writes it. The task completes when it is on disk, and fails if writing fails.</summary>
    Task Save(object data);

    /// <summary>Replaces the saved text with this one, writing it as <see cref="Save"/> does.</summary>
    /// <exception cref="FormatException">The text is not a valid save.</exception>
    Task Overwrite(string payload);

    void SetPath(string path);

    Task<SavedData<T>> Load<T>() where T : class;
}

/// <summary>The result of loading a save.</summary>
/// <param name="data">Null when nothing readable was saved.</param>
/// <param name="problem">What was wrong with the file, if anything.</param>
/// <param name="previousHasProblem">The previous copy was needed, and could not be read in full either.</param>
public readonly record struct SavedData<T>(T? data, string? problem, bool previousHasProblem = false)
{
    public bool IsIntact => data is not null && problem is null;
}
