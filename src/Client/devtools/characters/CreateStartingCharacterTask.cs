/*
 * Posts the serialized save and a title as one row for the starting characters table. The save is
 * read in FillForm, which Start calls, so Init must have run before.
 */
using SaveSystem;

namespace StartingCharacters;

/// <summary>Stores the player's state, as it is when the task starts, under a title.</summary>
public sealed class CreateStartingCharacterTask(string url, string title) : WebRequestTask(url, "update_data")
{
    private SaveSystemController saveSystem_ = null!;

    public string CharacterTitle { get; } = title;

    protected override void OnInit()
    {
        // The base subscribes to engine updates; without that the task would never notice the
        // response.
        base.OnInit();
        saveSystem_ = context.GetSharedObject<SaveSystemController>();
    }

    protected override void FillForm(WebForm form)
    {
        var character = new StartingCharacterData { admin_title = CharacterTitle, json = saveSystem_.GetSerializedData() };
        var tables = new Dictionary<string, StartingCharacterData[]> { [StartingCharactersConstants.TABLE_NAME] = [character] };
        form.Add("data", JsonRecords.Write(tables));
    }

    protected override void OnComplete()
    {
        // A failure needs no line here, as WebRequestTask has handled it in Fail.
        if (success)
            Log.Info("Starting character created: {0}", CharacterTitle);
    }
}
