namespace SaveSystem;

/// <summary>
/// Hands over objects where its base hands over texts. The file is the same, so that a build can change from one to the other.
/// </summary>
public sealed class LegacySaveSerializer : JsonSaveSerializer
{
    public override Task Overwrite(string payload) => Save(ReadWhole(payload));
}
