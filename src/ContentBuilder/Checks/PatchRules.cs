/*
 * Parses the optional local patch with PatchJson, as a trial whose result is dropped, and turns a
 * syntax error into a problem at its line.
 */
using Newtonsoft.Json;
using ObrelEngine;

namespace Quarn.ContentBuilder.Checks;

/// <summary>Checks that a developer's local patch is JSON that the game can read.</summary>
internal static class PatchRules
{
    private const string File = "resources/LocalPatch.json";

    public static void Check(Sources sources)
    {
        // Having no patch is normal and gives no message.
        if (sources.Find(File) is not { } content)
            return;
        try
        {
            using var text = new StreamReader(new MemoryStream(content));
            PatchJson.Parse(text.ReadToEnd());
        }
        catch (JsonReaderException error)
        {
            sources.Problems.Add(File, error.LineNumber, $"The patch cannot be read: {error.Message} Mend it, or delete the file.");
        }
    }
}
