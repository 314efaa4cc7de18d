namespace SaveSystem;

/// <summary>
/// A serializer that overwrites the save with parsed objects, where its base writes the text as given. The file format is the same, so a build
/// can switch between them.
/// </summary>
public sealed class LegacySaveSerializer : JsonSaveSerializer
{
    public override Task Overwrite(string payload) => Save(ReadWhole(payload));
}
