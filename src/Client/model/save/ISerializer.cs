namespace SaveSystem;

/// <summary>Turns the player's state into the text of the save file and back, and keeps it on the device.</summary>
public interface ISerializer
{
    string Serialize(object data);

    /// <summary>Takes the data inside the call. Ends when they are on disk, fails when they are not.</summary>
    Task Save(object data);

    /// <summary>Puts a text in place of the saved one, as <see cref="Save"/> does.</summary>
    /// <exception cref="FormatException">The text is no save.</exception>
    Task Overwrite(string payload);

    void SetPath(string path);

    Task<SavedData<T>> Load<T>() where T : class;
}

/// <param name="data">None when nothing readable was saved.</param>
/// <param name="problem">What was wrong with the file, if anything.</param>
/// <param name="previousHasProblem">The previous copy was needed, and could not be read in full either.</param>
public readonly record struct SavedData<T>(T? data, string? problem, bool previousHasProblem = false)
{
    public bool IsSound => data is not null && problem is null;
}
