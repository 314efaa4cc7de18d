/*
 * Generates a table file from the content schema and measures what it costs to load and to query.
 * Run starts this program again with "--first-load" and the file's path, and that child only loads
 * and prints; the parent goes on with warm loads, the first use of the lists and the
 * BenchmarkDotNet run. WriteTables makes the bytes and Load turns them into bound content for all
 * of these. The benchmark methods read the fields which LoadDeploy fills beforehand.
 */
using System.Collections;
using System.Diagnostics;
using System.Diagnostics.CodeAnalysis;
using BenchmarkDotNet.Attributes;
using Inventory;
using ObrelEngine.Utils;
using Pordex.Deploy;
using Quarn.ContentBuilder.Packages;
using Quarn.Generators.ContentTables;
using Vantel.Amf;

namespace Quarn.Benchmarks.Deploy;

/// <summary>A deploy of 20,000 rows over all tables, a third of them link rows: loading it, and looking things up in it.</summary>
public class DeployBenchmarks
{
    private const int AllRows = 20_000;
    private const string FreshProcess = "--first-load";

    private Content content = null!;
    private ItemEntry item = null!;

    public static int Run(string[] args)
    {
        if (args is [FreshProcess, var path])
        {
            // The file is read outside the measured action, so that disk access does not count as
            // parsing.
            var tables = File.ReadAllBytes(path);
            Console.WriteLine("parse and bind in a fresh process: " + Measure(() => Load(tables)));
            return 0;
        }

        var file = WriteTables();
        MeasureInFreshProcess(file);
        Timings.Measure("parse and bind, warm", 30, () => Load(file));

        Console.WriteLine("first use of every list, cold code: " + MeasureLists(file));
        // MeasureLists loads its own content on each call, so the lists are unused again here and
        // only the code has run before.
        Console.WriteLine("first use of every list, again: " + MeasureLists(file));
        return Measurement.Run<DeployBenchmarks>(args);
    }

    [GlobalSetup]
    public void LoadDeploy()
    {
        content = Load(WriteTables());
        item = content.Get<ItemEntry>(1)!;
        var texts = LanguageFile.Write(ContentPackage.Schema, new Dictionary<string, string> { ["item.title.1"] = "Spear", ["key"] = "text" });
        ContentMap.localeMap = ((AmfArray)AmfReader.Read(new AmfRegistry(), texts)!).AssociativeElements;
        var plain = ContentMap.Texts("lang_texts", null)!;
        // A missing key, or a value that is no string, becomes null through the cast, and the
        // getter then returns false.
        Localisation.Getter = (string key, [NotNullWhen(true)] out string? text) => (text = plain[key] as string) is not null;
    }

    [Benchmark]
    public object? Get() => content.Get<ItemEntry>(77);

    [Benchmark]
    public bool GetSettings() => content.GetSettings<SlotsEntry>(out _);

    [Benchmark]
    public object GetMap() => content.GetMap<ItemEntry>();

    [Benchmark]
    public object GetSorted() => content.GetSorted<ItemEntry>();

    [Benchmark]
    public object GetTechTitled() => content.GetTechTitled<SlotsEntry>();

    [Benchmark]
    public object? LinkEntry() => item.Slot.Entry;

    [Benchmark]
    public bool LinkIsNull() => item.Slot.IsNull;

    /// <summary>
    /// The sum is returned so that the loop cannot be optimised away as work without a result.
    /// </summary>
    [Benchmark]
    public float WalkList()
    {
        float sum = 0;
        foreach (var stat in item.Stats)
            sum += stat.Value;
        return sum;
    }

    [Benchmark]
    public string TextOfKey() => Localisation.Get("key");

    [Benchmark]
    public string? TextOfRow() => item.Title;

    private static Content Load(byte[] file)
    {
        var context = new Context("Deploy", null, new Content(), new CachedAssemblyScanner());
        // Public visibility lets a reader take the array through GetBuffer, which throws on a
        // stream made without it.
        new DeployManager(context).Deserialize(new MemoryStream(file, 0, file.Length, writable: false, publiclyVisible: true));
        ContentBinding.Bind(context.content!, context.assemblyScanner);
        return context.content!;
    }

    private static string MeasureLists(byte[] file)
    {
        // Reflection finds each row's link lists and fetches their values before the clock starts.
        // ToList forces that work here, so only the GetEnumerator calls are measured.
        var rows = Load(file).tables.Values.SelectMany(table => table.Values.Cast<object>());
        var lists = rows
            .SelectMany(row => row.GetType().GetProperties().Where(list => list.PropertyType.IsAssignableTo(typeof(IContentLinks))).Select(list => list.GetValue(row)))
            .Cast<IEnumerable>()
            .ToList();
        return $"{lists.Count} lists, {Measure(() => lists.ForEach(list => list.GetEnumerator()))}";
    }

    private static void MeasureInFreshProcess(byte[] file)
    {
        var path = Path.GetTempFileName();
        AtomicFile.Write(path, file);
        // Run matches exactly two arguments, the flag and the path, so "deploy" has to be taken
        // off before the child's Run is called.
        using var process = Process.Start(Environment.ProcessPath!, ["deploy", FreshProcess, path]);
        // The child reads the file, so it has to end before the file is deleted; waiting also
        // keeps it from running beside the next measurement.
        process.WaitForExit();
        File.Delete(path);
    }

    /// <summary>
    /// Only allocations of the calling thread are counted, so work handed to other threads would
    /// show in the time but not in the bytes.
    /// </summary>
    private static string Measure(Action work)
    {
        var bytes = GC.GetAllocatedBytesForCurrentThread();
        var start = Stopwatch.GetTimestamp();
        work();
        return $"{Stopwatch.GetElapsedTime(start).TotalMilliseconds:0.0} ms, {GC.GetAllocatedBytesForCurrentThread() - bytes} bytes";
    }

    private static byte[] WriteTables()
    {
        var schema = ContentPackage.Schema;
        var linkTables = schema.Tables.Count(table => table.IsLinkTable);
        var tables = schema.Tables.ToDictionary(table => table.Key, table => Enumerable.Range(1, RowsOf(table))
            .Select(id => table.Columns.ToDictionary(column => column.WireKey, column => CellOf(table, column, id)))
            .ToList());
        return TablesFile.Write(schema, tables);

        // The leading 1 gives even a tiny share one row. With 10 link tables, for example, each
        // gets 1 + 20000 / 3 / 10 = 667 rows in whole numbers.
        int RowsOf(SchemaTable table) => 1 + (table.IsLinkTable ? AllRows / 3 / linkTables : AllRows * 2 / 3 / (schema.Tables.Count - linkTables));

        // A link has to point at a row that exists, and ids start at 1. For a target of 3 rows,
        // ids 2, 3 and 4 give the links 3, 1 and 2.
        object CellOf(SchemaTable table, SchemaColumn column, int id) => column.Kind switch
        {
            ColumnKind.Float => id / 8f,
            ColumnKind.Flag => id % 2,
            ColumnKind.Link => 1 + id % RowsOf(schema.Find(column.TargetTable!)!),
            ColumnKind.Text => $"{table.Key}_{column.WireKey}_{id}",
            _ => id,
        };
    }
}
