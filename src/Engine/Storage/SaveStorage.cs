namespace Quarn.Engine;

/// <summary>Texts that must survive a crash, one file for each identifier. No operation ends inside its call.</summary>
public static class SaveStorage
{
    public static Task<bool> Exists(string identifier) => throw new NotImplementedException();

    /// <summary>Ends when the bytes are on disk, fails when they are not.</summary>
    public static Task Save(string identifier, string text) => throw new NotImplementedException();

    /// <summary>Answers the previous copy when the current file is missing or unreadable.</summary>
    public static Task<string?> Load(string identifier) => throw new NotImplementedException();

    public static Task<string?> LoadPrevious(string identifier) => throw new NotImplementedException();

    /// <summary>Renames the current file; the last three are kept.</summary>
    public static Task SetAside(string identifier) => throw new NotImplementedException();

    /// <summary>Deletes the previous copy, too.</summary>
    public static Task Delete(string identifier) => throw new NotImplementedException();
}
