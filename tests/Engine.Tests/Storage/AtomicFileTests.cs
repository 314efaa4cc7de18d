/*
 * Tests AtomicFile in a temporary folder: a write makes missing folders and replaces the old
 * content entirely.
 */
namespace Quarn.Engine.Tests.Storage;

public sealed class AtomicFileTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("quarn-test-").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void AFileIsReplacedWholeAndAFailureLeavesNothingBehind()
    {
        // As long as a file name can be.
        string path = Path.Combine(folder, "new", "folder", new string('x', 255));
        AtomicFile.WriteText(path, "a longer text");
        AtomicFile.WriteText(path, "ü");
        Assert.Equal("ü"u8.ToArray(), File.ReadAllBytes(path));

        // "new" is a folder, so this write must fail; the listing then shows that no temporary
        // file stayed behind.
        Assert.ThrowsAny<Exception>(() => AtomicFile.Write(Path.Combine(folder, "new"), [1]));
        Assert.Equal([path], Directory.GetFiles(folder, "*", SearchOption.AllDirectories));
    }
}
