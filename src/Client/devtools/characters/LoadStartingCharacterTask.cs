namespace StartingCharacters;

/// <summary>Asks for one starting character with its save.</summary>
public sealed class LoadStartingCharacterTask(string url, int id) : WebRequestTask(url, "get_object")
{
    /// <summary>The loaded character; null after a failure.</summary>
    public StartingCharacterData? data;

    protected override void FillForm(WebForm form)
    {
        form.Add("table_name", StartingCharactersConstants.TABLE_NAME);
        form.Add("id", id);
    }

    protected override void OnComplete() => data = ReadAnswer<StartingCharacterData>(character => !string.IsNullOrEmpty(character.json));
}
