/*
 * Starts an installation whose sprite atlas row is wrong or names an undated file, and checks that
 * the game still runs with one report, and with an icon only where the named bundle exists.
 */
using SpriteAtlasModule;

namespace Quarn.Game.Tests.Content;

public sealed class AtlasStartTests
{
    private const string Undated = "project_icons.qbundle";

    [Theory]
    [InlineData("\"null\"", "sprite_atlases", false)]
    [InlineData("""{"bundle": ""}""", "sprite_atlases", false)]
    [InlineData("""{"bundle": "gone_20260101_000000.qbundle"}""", "gone_20260101_000000.qbundle", false)]
    [InlineData($$"""{"bundle": "{{Undated}}"}""", Undated, true)]
    public void AWrongAtlasRowIsReportedOnceAndTheGameStarts(string row, string named, bool showsIcons)
    {
        using var game = new Installation();
        var shipped = Directory.GetFiles(Path.Combine(game.Package, SpriteAtlasesEntry.BUNDLE_PATH)).Single();
        // The file and its line in the list are renamed together, so that in the last case the
        // bundle is found under its undated name.
        File.Move(shipped, Path.Combine(Path.GetDirectoryName(shipped)!, Undated));
        var list = Path.Combine(game.Package, "AssetsModel.txt");
        File.WriteAllText(list, File.ReadAllText(list).Replace(Path.GetFileName(shipped), Undated));

        game.Start($$"""{"sprite_atlases": {"1": {{row}} } }""");
        game.Host.StepUntilPlaying();
        var image = SceneObject.Create<RectTransform>("Icon").AddComponent<Image>();
        Installation.Service<IconsManager>().AssignIcon(Installation.Permanent.content!.Get<SpritesEntry>(1)!.FilePath, image);

        // The report must name the bundle, or the table where the row gives no bundle name.
        Assert.Contains(named, Assert.Single(game.Reports).ToString());
        Assert.Equal(showsIcons, image.Sprite.Exists());
    }
}
