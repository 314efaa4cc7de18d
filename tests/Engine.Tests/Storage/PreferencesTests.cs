/*
 * Tests Preferences against a real preferences.json in the temporary folder of StorageTest.
 * Restart drops what is held in memory, so later reads have to come from the file. Rest stands for
 * passing time, which decides when changes are written without a call to Save.
 */
namespace Quarn.Engine.Tests.Storage;

public sealed class PreferencesTests : StorageTest
{
    private string FilePath => Path.Combine(Folder, "preferences.json");

    [Fact]
    public void ValuesKeepTheirTypeAcrossAStart()
    {
        Preferences.SetInt("int", int.MinValue);
        // Has no fraction, yet must come back as a float: further down, GetInt("float", 7) answers
        // with its fallback 7.
        Preferences.SetFloat("float", 3);
        Preferences.SetFloat("third", 1 / 3f);
        Preferences.SetFloat("endless", float.PositiveInfinity);
        Preferences.SetString("text", "2024-02-29T00:00:00Z \"ü\"");
        Preferences.SetInt("gone", 1);
        Preferences.DeleteKey("gone");
        Preferences.Save();
        Restart();

        Assert.Equal(int.MinValue, Preferences.GetInt("int"));
        Assert.Equal((3, 1 / 3f, float.PositiveInfinity), (Preferences.GetFloat("float"), Preferences.GetFloat("third"), Preferences.GetFloat("endless")));
        Assert.Equal("2024-02-29T00:00:00Z \"ü\"", Preferences.GetString("text"));
        Assert.Equal((7, 8, "no"), (Preferences.GetInt("float", 7), Preferences.GetFloat("int", 8), Preferences.GetString("int", "no")));
        Assert.Equal((true, false), (Preferences.HasKey("int"), Preferences.HasKey("gone")));
    }

    [Fact]
    public void TheyAreWrittenOneSecondAfterTheLastChange()
    {
        // Each change restarts the wait, so 2.7 seconds pass without a write. The 0.2 after the
        // loop make 1.1 since the last change, and the file appears with the value 2.
        for (int change = 0; change < 3; change++)
        {
            Preferences.SetInt("volume", change);
            Rest(0.9f);
        }
        Assert.False(File.Exists(FilePath));

        Rest(0.2f);
        Assert.Contains("\"volume\": 2", File.ReadAllText(FilePath));

        // With the file deleted, any write would show. Setting 2 over 2 is no change, so none may
        // come.
        File.Delete(FilePath);
        Preferences.SetInt("volume", 2);
        Rest(5);
        Assert.False(File.Exists(FilePath), "Nothing changed, but the file was written again.");
    }

    [Theory]
    [InlineData("")]
    [InlineData("{ \"a\": 1")]
    [InlineData("{ \"a\": [1] }")]
    [InlineData("{ \0\0\0\0 }")]
    public void ABrokenFileIsSetAside(string content)
    {
        File.WriteAllText(FilePath, content);
        // The first read meets the broken file and gives the fallback. The later Save must not
        // destroy the old content, which lives on under another name.
        Assert.Equal(5, Preferences.GetInt("a", 5));
        Preferences.SetInt("a", 2);
        Preferences.Save();

        Assert.Equal(content, File.ReadAllText(Path.Combine(Folder, "preferences.broken.json")));
        Assert.Equal(LogKind.Warning, Assert.Single(EngineConsole.RecentLines()).Kind);
        Restart();
        Assert.Equal(2, Preferences.GetInt("a"));
    }

    [Fact]
    public void AFullDiskIsToldOnceAndTheValuesStay()
    {
        // A folder at the path of the file makes writing fail until it is deleted. The value stays
        // in memory meanwhile, so the later Save can still write it.
        Directory.CreateDirectory(FilePath);
        Preferences.SetInt("a", 1);
        Rest(1);
        Rest(5);
        Assert.Equal(LogKind.Error, Assert.Single(EngineConsole.RecentLines()).Kind);

        Directory.Delete(FilePath);
        Preferences.Save();
        Restart();
        Assert.Equal(1, Preferences.GetInt("a"));
    }

    private static void Rest(float seconds)
    {
        Preferences.SaveWhenRested(seconds);
        Background.Deliver();
    }
}
