using Newtonsoft.Json;
using Pordex.Deploy;
using Quarn.ContentBuilder.Packages;

namespace Quarn.Client.Tests.Content;

internal static class ContentGame
{
    /// <summary>Gives a context tables, read and bound as the game does it. The test's host resets the statics.</summary>
    /// <param name="tables">JSON: table key → list of rows.</param>
    public static global::Content LoadTables(this Context context, string tables)
    {
        var rows = JsonConvert.DeserializeObject<Dictionary<string, List<Dictionary<string, object>>>>(tables)!.ToDictionary(
            table => table.Key,
            table => table.Value.ConvertAll(row => row.ToDictionary(cell => cell.Key, cell => cell.Value is long number ? (int)number : cell.Value)));
        var content = context.content = new global::Content();
        new DeployManager(context).Deserialize(new MemoryStream(TablesFile.Write(ContentPackage.Schema, rows)));
        ContentBinding.Bind(content, context.assemblyScanner);
        return content;
    }
}
