using System.Text.Unicode;
using CsvHelper;

namespace Quarn.ContentBuilder.Tables;

/// <summary>A file of comma-separated values, as a text editor or a spreadsheet has saved it.</summary>
/// <param name="IsBroken">True if it could not be read in full, so what seems missing may still be in the file.</param>
internal sealed record CsvFile(IReadOnlyList<string> Columns, IReadOnlyList<CsvFile.Line> Lines, bool IsBroken)
{
    private static readonly CsvReaderOptions Options = new()
    {
        HasHeader = false,
        MalformedData = CsvMalformedDataHandling.Throw,
        Separator = ',',
        TrackLineNumbers = true,
    };

    /// <param name="IsAskew">True if it has more or fewer cells than the header, so some are in the wrong column.</param>
    internal sealed record Line(int Number, IReadOnlyDictionary<string, string> Cells, bool IsAskew);

    /// <summary>Parses a CSV file. A missing file yields no lines.</summary>
    public static CsvFile Read(Sources sources, string file)
    {
        if (sources.Find(file) is not { } content)
            return new CsvFile([], [], IsBroken: false);
        if (!Utf8.IsValid(content))
            return Broken(1, "The file is not in UTF-8. Save it as \"CSV UTF-8\".");

        string[]? columns = null;
        var lines = new List<Line>();
        try
        {
            using var csv = CsvReader.Create(new MemoryStream(content), Options);
            while (csv.Read())
            {
                string[] cells = [.. Enumerable.Range(0, csv.FieldCount).Select(csv.GetString)];
                if (columns == null)
                    columns = cells;
                else if (Array.Exists(cells, cell => cell.Length > 0))
                    lines.Add(LineOf((int)csv.LineNumber, cells));
            }
        }
        catch (CsvFormatException error)
        {
            return Broken((int)error.LineNumber, "A quote is not closed, or stands inside a cell. Put the whole cell in quotes, and double those within it.");
        }

        if (columns == null)
            return Broken(1, "The file is empty. Write its header, or delete the file.");
        if (columns is [var only] && only.Contains(';'))
            return Broken(1, "The cells are parted by \";\". Save the file with commas between cells, and points in numbers.");
        foreach (var twice in columns.CountBy(column => column).Where(column => column.Value > 1 && column.Key.Length > 0))
            sources.Problems.Add(file, 1, $"Column \"{twice.Key}\" stands twice. Remove one.");
        return new CsvFile(columns, lines, IsBroken: false);

        Line LineOf(int number, string[] cells)
        {
            bool isAskew = cells.Length != columns.Length;
            if (isAskew && columns.Length > 1)
            {
                string remedy = cells.Length > columns.Length ? "Write numbers with a decimal point, not a comma, and put texts with commas in quotes." : "Add the missing commas.";
                sources.Problems.Add(file, number, $"\"{string.Join(',', cells)}\" has {cells.Length} cells, the header {columns.Length}. {remedy}");
            }

            return new Line(number, columns.Zip(cells).DistinctBy(cell => cell.First).ToDictionary(), isAskew);
        }

        CsvFile Broken(int line, string text)
        {
            sources.Problems.Add(file, line, text);
            return new CsvFile([], [], IsBroken: true);
        }
    }
}
