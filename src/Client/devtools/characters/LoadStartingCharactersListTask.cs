namespace StartingCharacters;

/// <summary>Asks for the ids and titles of all starting characters.</summary>
public sealed class LoadStartingCharactersListTask(string url) : WebRequestTask(url, "object_list")
{
    /// <summary>The loaded list; null after a failure.</summary>
    public List<StartingCharacterData>? data;

    protected override void FillForm(WebForm form)
    {
        form.Add("table_name", StartingCharactersConstants.TABLE_NAME);
        form.Add("fields", "id,admin_title");
    }

    protected override void OnComplete() =>
        data = ReadAnswer<Answer>(answer => answer.objects is not null)?.objects!.OfType<StartingCharacterData>().ToList();

    private sealed class Answer
    {
        public List<StartingCharacterData?>? objects = null;
    }
}
