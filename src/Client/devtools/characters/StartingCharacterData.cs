namespace StartingCharacters;

/// <summary>A player's state as the administration server keeps it. The field names are those of its table.</summary>
public sealed class StartingCharacterData
{
    /// <summary>The row's id as decimal text. Null until the server has given one.</summary>
    public string? id;
    public string? admin_title;

    /// <summary>The text of the save.</summary>
    public string? json;
}

public static class StartingCharactersConstants
{
    public const string TABLE_NAME = "starting_characters";
}
