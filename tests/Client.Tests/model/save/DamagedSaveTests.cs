/*
 * Writes damaged, odd or foreign save files by hand, loads them and checks which balances survive,
 * what is set aside and what is reported. The file texts come from FileOf, which puts the tested
 * elements between money 1 with 5 and money 3 with 7, so "5 0 7" from Balances means that only the
 * middle was lost. SavedGame supplies the paths of the current, previous and aside files and steps
 * the host while a save runs. The later tests make saving itself fail by blocking a path on disk.
 */
using SharedModel;

namespace Quarn.Client.Tests.Model.Save;

public sealed class DamagedSaveTests : IDisposable
{
    private const string MoneyClass = "\"$type\": \"SharedModel.MoneyUpdateMessage, Zeltrove.SharedModel\"";

    private readonly SavedGame game = new();

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AFileCutAtAnyByteIsSetAsideAndGivesThePreviousStateOrAFreshOne(bool hasPrevious)
    {
        var whole = FileOf(Money(2, 22));
        for (var length = 0; length < whole.Length; length++)
        {
            // One game serves all lengths, so records and reports of the round before are emptied,
            // or old balances could pass for loaded ones.
            game.State.Records.Clear();
            game.State.Reports.All.Clear();
            File.WriteAllText(game.Current, whole[..length]);
            File.Delete(game.Previous);
            // This copy lacks money 2, so "5 0 7" proves that it was the one loaded, and not the
            // cut file with its 22.
            if (hasPrevious)
                File.WriteAllText(game.Previous, FileOf());

            game.Load();
            Assert.Equal(hasPrevious ? "5 0 7" : "0 0 0", Balances());
            Assert.Equal(whole[..length], File.ReadAllText(game.Aside));
            Assert.Single(game.State.Reports.All);
            // The load also puts a good current file back in place, and it must do so without
            // touching the previous copy.
            Assert.Equal(game.Saves.GetSerializedData(), File.ReadAllText(game.Current));
            Assert.Equal(hasPrevious ? FileOf() : null, File.Exists(game.Previous) ? File.ReadAllText(game.Previous) : null);
        }
    }

    /// <summary>
    /// In order: a broken number, a misspelt field, a missing Id, a record overwritten with zero
    /// bytes, and extra text after the end. Some of these still parse as JSON, yet a previous copy
    /// without problems wins over them too.
    /// </summary>
    public static TheoryData<string> DamagedFiles => new()
    {
        FileOf(Money(2, 22)).Replace("22", "12x4"),
        FileOf(Money(2, 22).Replace("Value", "Vamue")),
        FileOf(Money(2, 22).Replace(", \"Id\": \"2\"", "")),
        FileOf(Money(2, 22)).Replace(Money(2, 22) + ",", new string('\0', 512)),
        FileOf(Money(2, 22)) + "]}",
    };

    [Theory]
    [MemberData(nameof(DamagedFiles))]
    public void ASoundPreviousCopyIsLoadedWholeInPlaceOfADamagedFile(string text)
    {
        File.WriteAllText(game.Current, text);
        File.WriteAllText(game.Previous, FileOf(Money(2, 11)));
        game.Load();
        // The 11 exists only in the previous copy. A mix of both files would show the 22 or a 0 in
        // the middle.
        Assert.Equal("5 11 7", Balances());
        Assert.Single(game.State.Reports.All);
        Assert.Equal(text, File.ReadAllText(game.Aside));
    }

    [Fact]
    public void OfTwoCopiesFromANewerVersionTheCurrentOneIsLoaded()
    {
        // Both copies have a field this version does not know, so neither is without problems, and
        // then the current one wins with 22 over 11.
        File.WriteAllText(game.Current, FileOf(Money(2, 22).Replace("Virgin", "Interest")));
        File.WriteAllText(game.Previous, FileOf(Money(2, 11).Replace("Virgin", "Interest")));
        game.Load();
        Assert.Equal("5 22 7", Balances());
    }

    [Fact]
    public void APreviousCopyThatWasNeededAndHasAProblemIsKeptToo()
    {
        var text = FileOf(Money(2, 11).Replace("Virgin", "Interest"));
        // There is no current file, so the previous copy has to serve. The save that follows could
        // push its unknown field off the disk, hence the check that the full text was set aside.
        File.WriteAllText(game.Previous, text);
        game.Load();
        Assert.True(game.Await(game.Saves.SaveDurably()));
        Assert.Equal(("5 11 7", text), (Balances(), File.ReadAllText(game.Aside)));
    }

    [Fact]
    public void TheReportTellsWhyAFileCannotBeRead()
    {
        // The byte 0xFF cannot occur in UTF-8, and the report has to name it.
        File.WriteAllBytes(game.Current, [(byte)'{', 0xFF]);
        game.Load();
        Assert.Contains("[FF]", $"{Assert.Single(game.State.Reports.All).data}");
    }

    /// <summary>
    /// Each row holds the file, the expected balances and whether the text is set aside with one
    /// report. There is no previous copy, so the readable elements load one by one. A null element
    /// is skipped silently, while an element with an unknown class, no Id, or its $type after
    /// another field is skipped and reported. An EntryId too large for an int costs only that
    /// field: the 22 still loads. Missing fields, as an older version leaves them, are no reason
    /// for a report.
    /// </summary>
    public static TheoryData<string, string, bool> StrangeFiles => new()
    {
        { "", "0 0 0", true },
        { "null", "0 0 0", true },
        { "42", "0 0 0", true },
        { FileOf("null"), "5 0 7", false },
        { FileOf("{}"), "5 0 7", true },
        { FileOf($$"""{ "$type": "{{typeof(Tripwire).AssemblyQualifiedName}}", "Id": "2" }"""), "5 0 7", true },
        { FileOf("""{ "$type": "System.Diagnostics.Process, System.Diagnostics.Process", "StartInfo": { "FileName": "sh" } }"""), "5 0 7", true },
        { FileOf($$"""{ {{MoneyClass}}, "Id": "2", "Value": 22, "manager": { "$type": "{{typeof(Tripwire).AssemblyQualifiedName}}" } }"""), "5 22 7", false },
        { FileOf($$"""{ {{MoneyClass}}, "Id": "2", "EntryId": 99999999999, "Value": 22 }"""), "5 22 7", true },
        { FileOf($$"""{ "Id": "2", {{MoneyClass}}, "Value": 22 }"""), "5 0 7", true },
        { FileOf($$"""{ {{MoneyClass}}, "Value": 22 }"""), "5 0 7", true },
        { FileOf().Replace("mscorlib", "System.Private.CoreLib"), "5 0 7", false },

        // From a newer version, with one more model or one more field, and from an older one.
        { FileOf("""{ "$type": "SharedModel.PetUpdateMessage, Zeltrove.SharedModel", "Id": "2", "Tricks": [1] }"""), "5 0 7", true },
        { FileOf($$"""{ {{MoneyClass}}, "Id": "2", "Interest": { "Rate": 3 }, "Value": 22 }"""), "5 22 7", true },
        { FileOf($$"""{ {{MoneyClass}}, "Id": "2", "Value": 22 }"""), "5 22 7", false },
    };

    [Theory]
    [MemberData(nameof(StrangeFiles))]
    public void WhatCanBeReadLoadsAndAFileWithMoreIsKept(string text, string balances, bool isKept)
    {
        File.WriteAllText(game.Current, text);
        game.Load();
        Assert.Equal(balances, Balances());
        Assert.Equal(isKept ? text : null, File.Exists(game.Aside) ? File.ReadAllText(game.Aside) : null);
        Assert.Equal(isKept ? 1 : 0, game.State.Reports.All.Count);
        // The flag is static and nothing sets it back, so an instance made by one row would also
        // fail the rows after it.
        Assert.False(Tripwire.WasMade);
        // Loading writes to the records without a command of the test's own; afterwards they must
        // be locked against outside writes again.
        Assert.Throws<InvalidOperationException>(() => game.State.Records.GetNode<UserSharedModel>().IapIndex++);
    }

    [Fact]
    public void AFileThatCannotBeSetAsideIsNeverSavedOver()
    {
        File.WriteAllText(game.Current, FileOf("{}"));
        // A folder in the place of the aside file makes setting aside impossible. The current file
        // is then the only copy of its text, so a direct save, twelve seconds of play and the quit
        // must all leave it alone.
        Directory.CreateDirectory(game.Aside);
        game.Load().Earn(1);
        Assert.False(game.Await(game.Saves.SaveDurably()));
        game.Host.Step(12 * 60);
        Assert.Single(game.State.Reports.Keys, key => key == ExcMap.FREE_SPACE_ERROR);
        game.Host.Quit();
        Assert.Equal(FileOf("{}"), File.ReadAllText(game.Current));
    }

    [Fact]
    public void WhileTheDiskRefusesPlayGoesOnWithOneReportAndThenTheStateIsSaved()
    {
        game.Load().Earn(5);
        RefuseSaves();
        Assert.False(game.Await(game.Saves.Overwrite(FileOf())));
        // The refused Overwrite has reported too; clearing leaves only what the failing saves add.
        game.State.Reports.All.Clear();
        game.Host.Step(20 * 60);
        Assert.False(game.Await(game.Saves.SaveDurably()));
        Assert.Single(EngineConsole.RecentLines(), line => line.Kind == LogKind.Error);
        Assert.Equal([ExcMap.FREE_SPACE_ERROR], game.State.Reports.Keys);

        // Only the blocking file is removed, so the next save has to create the folder itself.
        // Seven seconds are enough for one automatic save, which comes every six.
        File.Delete(game.Folder);
        game.Host.Step(7 * 60);
        Assert.Contains("\"Value\": 5", File.ReadAllText(game.Current));
        Assert.Equal(0, game.Host.Quit());
    }

    [Fact]
    public void ThePlayerHearsOnceOfSavesThatFailForSecondsAndAgainAfterOneThatSucceeds()
    {
        game.Load();
        var told = new List<int>();
        // The counts add up over the rounds: 2 seconds of failure tell nothing, 12 tell once, and
        // the save that succeeds at the end of each round lets the next long failure be told
        // again. That gives 0, 1, 1, 2.
        foreach (var seconds in (int[])[2, 12, 2, 12])
        {
            RefuseSaves();
            Assert.False(game.Await(game.Saves.SaveDurably()));
            game.Host.Step(seconds * 60);
            told.Add(game.State.Reports.Keys.Count(key => key == ExcMap.FREE_SPACE_ERROR));

            File.Delete(game.Folder);
            Assert.True(game.Await(game.Saves.SaveDurably()));
        }

        Assert.Equal([0, 1, 1, 2], told);
    }

    /// <summary>Rights would not stop an administrator: a file takes the place of the folder.</summary>
    private void RefuseSaves()
    {
        // The folder and its saves are lost here. Saving stays impossible until the caller deletes
        // the file at game.Folder.
        Directory.Delete(game.Folder, recursive: true);
        File.WriteAllText(game.Folder, "");
    }

    /// <summary>
    /// The tests damage this text with Replace, so its spelling, blanks and field order matter: a
    /// changed layout would turn those replacements into no-ops.
    /// </summary>
    private static string Money(int id, int value) => $$"""{ {{MoneyClass}}, "EntryId": {{id}}, "Value": {{value}}, "Virgin": false, "Id": "{{id}}" }""";

    /// <summary>A save with these elements between two good ones.</summary>
    private static string FileOf(params string[] elements) => $$"""
        {
          "$type": "System.Collections.Generic.List`1[[SharedModel.SharedModelMessage, Zeltrove.infrastructure]], mscorlib",
          "$values": [{{string.Join(", ", [Money(1, 5), .. elements, Money(3, 7)])}}]
        }
        """;

    /// <summary>
    /// A money without a record shows as 0.
    /// </summary>
    private string Balances() => $"{game.State.Money(1)} {game.State.Money(2)} {game.State.Money(3)}";

    /// <summary>
    /// Deriving from SharedModelMessage makes this class fit the element type of the saved list, so
    /// a loader that creates whatever $type names would run the constructor and set the flag.
    /// </summary>
    public sealed class Tripwire : SharedModelMessage
    {
        public Tripwire() => WasMade = true;

        public static bool WasMade { get; private set; }
    }
}
