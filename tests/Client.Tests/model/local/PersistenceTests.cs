/*
 * Checks that settings objects survive in files named after them, and that clearing removes the
 * right files. The state field is created before the constructor calls
 * RuntimePersistenceManager.Init, and its report list shows what went wrong while reading.
 */
namespace Quarn.Client.Tests.Model.Local;

public sealed class PersistenceTests : IDisposable
{
    private readonly PlayerState state = new();

    public PersistenceTests() => RuntimePersistenceManager.Init();

    public void Dispose() => state.Dispose();

    [Fact]
    public void SettingsSurviveInTheirFileAndABrokenOneGivesDefaults()
    {
        PersistenceManager.ParseArgs<Tool>(new Dictionary<string, string> { ["server"] = "near" });
        PersistenceManager.SaveAll();
        PersistenceManager.Init();
        Assert.Equal("near", PersistenceManager.Get<Tool>().server);

        PersistenceManager.Save(nameof(Tool), "{ broken");
        // The object already read keeps answering "near" after its file breaks. The call with
        // pluralObjects meets the broken text, gives the default "far" and causes the single
        // report.
        Assert.Equal("near", PersistenceManager.Get<Tool>().server);
        Assert.Equal("far", PersistenceManager.Get<Tool>(pluralObjects: true).server);
        Assert.Equal("Unable to read json", Assert.Single(state.Reports.All).title);
    }

    [Fact]
    public void ClearingTakesExactlyTheNamedFile()
    {
        // "AnotherTool" ends in "Tool", so a loose name match in Clear would take it too.
        foreach (var name in new[] { "AnotherTool", "Tool", "Zoo" })
            PersistenceManager.Save(new Tool(), name);
        PersistenceManager.Clear<Tool>();
        Assert.False(PersistenceManager.Exists<Tool>());
        Assert.Throws<ArgumentException>(() => PersistenceManager.Clear("../Tool", false));

        // The argument names what stays: Zoo goes, AnotherTool remains.
        PersistenceManager.ClearAll("Another");
        Assert.Equal(["AnotherTool.cfg"], Directory.GetFiles(PersistenceManager.directory).Select(Path.GetFileName));
    }

    private sealed class Tool
    {
        public string server = "far";
    }
}
