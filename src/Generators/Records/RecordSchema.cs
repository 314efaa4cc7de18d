/*
 * Parses the record schema line by line into models and collects mistakes with their line numbers
 * instead of throwing. A line that starts without a space opens a model, and indented lines add
 * fields to the model opened last, so the order of lines matters. Parse drives ReadModel and
 * ReadFields, and checks the references from models to their own fields once all lines are read.
 * Callers have to look at Errors before they use Models, since a faulty model stays in the list.
 */
using System;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;

namespace Quarn.Generators.Records;

internal sealed record RecordField(string Name, string Type, int Id);

internal sealed record RecordError(int Line, string Message);

internal sealed class RecordModel
{
    public string Name { get; set; } = "";

    public int TypeId { get; set; }

    public bool IsMap { get; set; }

    /// <summary>The assembly name that the save file gives for the message class. No assembly of ours has this name.</summary>
    public string SavedAssembly { get; set; } = "";

    /// <summary>The class of the content row that belongs to a record, with its namespace.</summary>
    public string? Row { get; set; }

    public string? RowField { get; set; }

    public string? ParentField { get; set; }

    public int Line { get; set; }

    public List<RecordField> Fields { get; } = new();
}

/// <summary>The kinds of records that make up the player's state, as the schema describes them.</summary>
internal sealed class RecordSchema
{
    private static readonly string[] Types = { "int", "long", "bool", "string" };

    /// <summary>
    /// Type ids and field ids are claimed separately, so a model and a field may both have id 1.
    /// Field ids are unique over the whole schema, not just within a model.
    /// </summary>
    private readonly Dictionary<int, string> typeIds = new();
    private readonly Dictionary<int, string> fieldIds = new();

    public List<RecordModel> Models { get; } = new();

    public List<RecordError> Errors { get; } = new();

    public static RecordSchema Parse(string text)
    {
        var schema = new RecordSchema();
        string[] lines = text.Replace("\r", "").Split('\n');
        for (int i = 0; i < lines.Length; i++)
        {
            string[] words = lines[i].Split(new[] { ' ' }, StringSplitOptions.RemoveEmptyEntries);
            // The word count is tested first because an empty line has no character at index 0.
            if (words.Length == 0 || lines[i][0] == '#')
                continue;
            if (lines[i][0] != ' ')
                schema.ReadModel(words, i + 1);
            else if (schema.Models.Count == 0)
                schema.Fail(i + 1, "a line of fields before the first model");
            else
                schema.ReadFields(schema.Models[schema.Models.Count - 1], words, i + 1);
        }

        // Fields stand below the model that names them in row= or parent=, so these names cannot
        // be checked while its line is read.
        foreach (RecordModel model in schema.Models)
            schema.Check(model);
        return schema;
    }

    private void Fail(int line, string message) => Errors.Add(new RecordError(line, message));

    /// <summary>
    /// NumberStyles.None admits digits only: "+1" and "-1" fail, and the last condition refuses 0.
    /// </summary>
    private static bool TryReadId(string text, out int id) =>
        int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out id) && id > 0;

    private void ReadModel(string[] words, int line)
    {
        var model = new RecordModel { Name = words[0], Line = line };
        // Added before it is checked, so that the field lines below a faulty heading go to this
        // model and not to the one before.
        Models.Add(model);
        if (words.Length < 4 || !TryReadId(words[1], out int id) || words[2] is not ("root" or "map"))
        {
            Fail(line, $"model {model.Name} needs its type id, \"root\" or \"map\", and its assembly in the save file");
            return;
        }

        model.TypeId = id;
        model.IsMap = words[2] == "map";
        model.SavedAssembly = words[3];
        Claim(typeIds, id, model.Name, "type id", line);
        // The model is already in the list, hence more than 1.
        if (Models.Count(other => other.Name == model.Name) > 1)
            Fail(line, $"model {model.Name} stands twice");

        foreach (string word in words.Skip(4))
        {
            // Without an "=" IndexOf gives -1 and the value is the whole word, which then fails
            // both prefix tests. "row=Pets.PetEntry:PetId" gives the parts Pets.PetEntry and
            // PetId.
            string value = word.Substring(word.IndexOf('=') + 1);
            string[] parts = value.Split(':');
            if (word.StartsWith("row=", StringComparison.Ordinal) && parts.Length == 2)
                (model.Row, model.RowField) = (parts[0], parts[1]);
            else if (word.StartsWith("parent=", StringComparison.Ordinal) && model.IsMap)
                model.ParentField = value;
            else
                Fail(line, $"model {model.Name}: \"{word}\" is neither row=Namespace.Class:Field nor the parent= of a map");
        }
    }

    private void ReadFields(RecordModel model, string[] words, int line)
    {
        foreach (string word in words)
        {
            string[] parts = word.Split(':');
            if (parts.Length != 3 || !TryReadId(parts[2], out int id))
                Fail(line, $"\"{word}\" is no field: write Name:type:id");
            else if (!Types.Contains(parts[1]))
                Fail(line, $"field {model.Name}.{parts[0]} has the unknown type \"{parts[1]}\"");
            else if (model.Fields.Any(field => field.Name == parts[0]))
                Fail(line, $"field {model.Name}.{parts[0]} stands twice");
            else
            {
                // Even when the id is taken the field is added, so that row= or parent= still
                // finds it and one mistake gives one error.
                Claim(fieldIds, id, $"{model.Name}.{parts[0]}", "field id", line);
                model.Fields.Add(new RecordField(parts[0], parts[1], id));
            }
        }
    }

    private void Claim(Dictionary<int, string> taken, int id, string name, string kind, int line)
    {
        // The first claimant keeps the id, and later ones are reported against it.
        if (taken.TryGetValue(id, out string owner))
            Fail(line, $"{kind} {id} of {name} belongs to {owner}");
        else
            taken.Add(id, name);
    }

    private void Check(RecordModel model)
    {
        if (model.RowField != null && !model.Fields.Any(field => field.Name == model.RowField && field.Type == "int"))
            Fail(model.Line, $"model {model.Name}: row= names {model.RowField}, which is no int field of it");
        if (model.ParentField != null && !model.Fields.Any(field => field.Name == model.ParentField && field.Type == "string"))
            Fail(model.Line, $"model {model.Name}: parent= names {model.ParentField}, which is no string field of it");
    }
}
