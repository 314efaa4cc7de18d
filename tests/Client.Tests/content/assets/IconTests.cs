/*
 * Checks how icons reach their images, whether they come from a shared atlas or from a bundle of
 * their own. The constructor ships the bundles and each test then drives IconsManager, SpriteView
 * or IconsSpriteManager against one AssetGame. A test decides what arrives when: HoldUpFiles puts
 * a wait ahead of the queued files, AwaitFiles lets them through, and LoadAtlas or Atlases.Add
 * delivers the atlas. Requests made before that have to wait, so the order of these calls is what
 * is being tested.
 */
using System.Numerics;
using ObrelEngine.Infrastructure;
using ObrelEngine.Infrastructure.FileSystem;
using SpriteAtlasModule;
using UIModule;
using UimoduleContent;

namespace Quarn.Client.Tests.Content;

public sealed class IconTests : IDisposable
{
    /// <summary>
    /// The digits in the name are read back as the atlas creation time, 2024-01-31 23:59:59, in the
    /// test of a missing sprite.
    /// </summary>
    private const string AtlasName = "icons_20240131_235959.qbundle";
    /// <summary>
    /// Coin and Moss are in the shipped atlas, while Unknown points to that atlas but is not in it.
    /// Chest and Purse have their own bundles, Hollow has a bundle without a sprite, and the bundle
    /// of Absent is never shipped.
    /// </summary>
    private const int Coin = 1, Moss = 2, Chest = 3, Purse = 4, Unknown = 5, Hollow = 6, Absent = 7;

    /// <summary>
    /// The rows differ on purpose. Coin names a bundle that must lose to its atlas, Moss names no
    /// atlas yet is served from atlas 1, and Purse names atlas 2, which has no row, so its own
    /// bundle has to serve it.
    /// </summary>
    private readonly AssetGame game = new(new()
    {
        ["sprite_atlases"] = [new() { ["id"] = 1, ["bundle"] = AtlasName }],
        ["sprites"] =
        [
            new() { ["id"] = Coin, ["atlas"] = 1, ["file_path"] = "coin.png", ["bundle"] = "ignored.qbundle" },
            new() { ["id"] = Moss, ["file_path"] = "moss" },
            new() { ["id"] = Chest, ["bundle"] = "chest.qbundle" },
            new() { ["id"] = Purse, ["atlas"] = 2, ["bundle"] = "purse.qbundle" },
            new() { ["id"] = Unknown, ["atlas"] = 1, ["file_path"] = "unknown" },
            new() { ["id"] = Hollow, ["bundle"] = "hollow.qbundle" },
            new() { ["id"] = Absent, ["bundle"] = "absent.qbundle" },
        ],
    });

    private readonly IconsManager icons;
    private readonly Image image;

    public IconTests()
    {
        ShipAtlas(Atlas("coin", "moss"));
        foreach (var name in (string[])["chest", "purse"])
            game.Ship($"{SpritesEntry.BUNDLE_PATH}{name}.qbundle", AssetGame.Bundle(bundle => bundle.Add(name + ".sprite", Sprites(name))));
        // The bundle can be opened but holds only a note, which sets it apart from a bundle that
        // is not there at all.
        game.Ship(SpritesEntry.BUNDLE_PATH + "hollow.qbundle", AssetGame.Bundle(bundle => bundle.Add("note.txt", [])));
        icons = game.Context.shared.Add<IconsManager>();
        image = NewImage();
    }

    private SpriteAtlasPrimeController Atlases => game.Context.GetSharedObject<SpriteAtlasPrimeController>();

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Coin and Moss come with the atlas, Chest and Purse through the file queue. In the row Chest,
    /// Coin, true the atlas delivers coin first, and the chest that arrives later must not replace
    /// it.
    /// </summary>
    [Theory]
    [InlineData(Coin, Moss, true, "moss")]
    [InlineData(Coin, Chest, true, "chest")]
    [InlineData(Coin, Chest, false, "chest")]
    [InlineData(Chest, Coin, true, "coin")]
    [InlineData(Chest, Coin, false, "coin")]
    [InlineData(Chest, Purse, false, "purse")]
    public void AnImageEndsWithTheIconAskedForLastWhicheverArrivesFirst(int first, int last, bool atlasComesFirst, string shown)
    {
        // The atlas is loaded before the queue is held up and only handed over by Atlases.Add
        // below, so the test controls the moment of its arrival.
        var atlas = game.Load(Atlas("coin", "moss"));
        HoldUpFiles();
        icons.AssignIcon(first, image);
        icons.AssignIcon(last, image);

        // With false the single icons arrive while the atlas is still missing, with true they
        // arrive after it.
        if (!atlasComesFirst)
            game.AwaitFiles();
        Atlases.Add(1, atlas);
        game.AwaitFiles();
        // Enabled is compared as well, because an image is switched off while it waits for its
        // icon.
        Assert.Equal((shown, true), (image.Sprite?.Name, image.Enabled));
    }

    /// <summary>
    /// The first row gives a slice and a size, so the image becomes sliced and measures 30 by 40.
    /// The second leaves both empty, so it stays simple and takes the size of the sprite's own
    /// rectangle.
    /// </summary>
    [Theory]
    [InlineData("1;2;3;4", "30;40", ImageKind.Sliced)]
    [InlineData("", "", ImageKind.Simple)]
    public void ASpriteViewIsSlicedAndSizedByItsRowOnceItsIconHasLoaded(string slice, string size, ImageKind kind)
    {
        var row = new SpriteTransformEntry { Id = 9, Sprite = Chest, Position = "5;6;0", Scale = "1;1;1", Pivot = "0;1", Slice = slice, Size = size };
        HoldUpFiles();
        var view = new SpriteView(game.Context, image.Transform, row);
        game.AwaitFiles();

        Assert.Equal(("InteractiveSprite9", kind, Color.White), (view.transform.Name, view.image.Kind, view.image.Color));
        Assert.Equal(size == "" ? view.image.Sprite!.Rect.Size : new Vector2(30, 40), view.transform.Rect.Size);
        Assert.Equal(new Vector3(5, 6, 0), view.transform.LocalPosition);

        view.Dispose();
        // The image is checked only after a frame has passed, by which time the disposal must have
        // taken effect.
        game.Host.Step();
        Assert.False(view.image.Exists());
        Assert.Empty(game.Reports);
    }

    /// <summary>
    /// Coin is there because its atlas is loaded, Chest because another image has already fetched
    /// it. Purse is still held up when either is asked for.
    /// </summary>
    [Theory]
    [InlineData(Coin, "coin")]
    [InlineData(Chest, "chest")]
    public void AnIconThatIsThereOvertakesOneThatStillLoads(int known, string shown)
    {
        LoadAtlas();
        icons.AssignIcon(Chest, NewImage());
        game.AwaitFiles();

        var calledBack = false;
        HoldUpFiles();
        icons.AssignIcon(Purse, image, () => calledBack = true);
        // The image is off while Purse loads, so the request that follows has to switch it on
        // again.
        Assert.False(image.Enabled);
        icons.AssignIcon(known, image);
        Assert.Equal((shown, true), (image.Sprite?.Name, image.Enabled));

        game.AwaitFiles();
        Assert.Equal(shown, image.Sprite?.Name);
        // A request that was overtaken must not run its callback, even though its file does arrive
        // in the end.
        Assert.False(calledBack);
    }

    [Fact]
    public void ImagesThatAreDestroyedWhileTheyWaitAreSkipped()
    {
        // One image waits for the atlas and the other for a file, so both ways of waiting meet a
        // destroyed image.
        var (forAtlas, forSingle) = (NewImage(), NewImage());
        icons.AssignIcon(Moss, image);
        icons.AssignIcon(Coin, forAtlas);
        HoldUpFiles();
        icons.AssignIconAndResize(Chest, forSingle);
        EngineObject.DestroyNow(forAtlas.SceneObject);
        EngineObject.DestroyNow(forSingle.SceneObject);

        LoadAtlas();
        // Moss asked before the destroyed image did, and those who wait are served last first. Its
        // icon therefore shows that the queue went on past the destroyed one.
        Assert.Equal("moss", image.Sprite?.Name);
        Assert.Empty(game.Reports);
    }

    /// <summary>
    /// The requests for atlas 1 are coin, then moss, and are answered as moss, then coin. The one
    /// for atlas 2 stays unanswered, although it asks for a name that atlas 1 has.
    /// </summary>
    [Fact]
    public void ThoseWhoWaitForAnAtlasAreServedLastFirstAndOnlyByTheirOwn()
    {
        var served = new List<string?>();
        Atlases.AssignSpriteUponLoad(1, "coin", sprite => served.Add(sprite?.Name));
        Atlases.AssignSpriteUponLoad(2, "coin", _ => served.Add("other atlas"));
        // The extension is dropped for the lookup, so moss.jpg finds the sprite moss.
        Atlases.AssignSpriteUponLoad(1, "moss.jpg", sprite => served.Add(sprite?.Name));
        LoadAtlas();
        Assert.Equal(["moss", "coin"], served);
    }

    [Fact]
    public void ASpriteThatTheAtlasLacksClearsTheImageAndIsReportedWithTheAtlasDate()
    {
        LoadAtlas();
        icons.AssignIcon(Coin, image);
        // The image already shows coin, so a null sprite afterwards proves that the failed request
        // cleared it.
        icons.AssignIcon(Unknown, image);

        Assert.Null(image.Sprite);
        var report = Assert.Single(game.Reports);
        Assert.Equal(1, report.Id);
        Assert.Equal($"Could not locate Sprite: [unknown] within Atlas: [1]. Atlas creation time: [{new DateTime(2024, 1, 31, 23, 59, 59)}]", report.title);
    }

    /// <summary>
    /// If a failure callback is given, it alone is called and the image stays off. Without one the
    /// ordinary callback runs instead and the image is switched on again, so the caller hears back
    /// once in either case.
    /// </summary>
    [Theory]
    [InlineData(Hollow, true)]
    [InlineData(Hollow, false)]
    [InlineData(Absent, true)]
    [InlineData(Absent, false)]
    public void ASingleIconThatCannotBeHadEndsInOneCallback(int icon, bool hasFailureCallback)
    {
        LoadAtlas();
        icons.AssignIcon(Coin, image);
        var calls = new List<string>();
        icons.AssignIcon(icon, image, () => calls.Add("done"), hasFailureCallback ? () => calls.Add("failed") : null);
        game.AwaitFiles();

        Assert.Equal([hasFailureCallback ? "failed" : "done"], calls);
        // Coin remains the sprite in all four cases, unlike with a name the atlas lacks, where the
        // image is cleared.
        Assert.Equal(("coin", !hasFailureCallback), (image.Sprite?.Name, image.Enabled));
        Assert.Contains(game.Reports, report => report.title?.StartsWith("Loaded empty bundle from path: content/sprites/bundle/") == true);
    }

    [Fact]
    public void AnIconWithoutARowIsOnlyReported()
    {
        // Icon 99 has no row, so neither a load nor a callback may follow, only the warning.
        icons.AssignIcon(99, image, () => Assert.Fail("called back"));
        Assert.Equal(ExcMap.RUNTIME_WARNING, Assert.Single(game.Reports).key);
    }

    [Fact]
    public void ASingleIconIsResizedOnArrivalAndSharedAfterwards()
    {
        HoldUpFiles();
        icons.AssignIconAndResize(Chest, image);
        game.AwaitFiles();
        Assert.Equal(new Vector2(8, 8), ((RectTransform)image.Transform).SizeDelta);

        Sprite? again = null;
        // There is no wait between this call and the checks, so the callback must run during the
        // call, with the sprite that is already loaded.
        icons.GetIcon(game.Context.content!.Get<SpritesEntry>(Chest)!, sprite => again = sprite);
        Assert.Same(image.Sprite, again);
        // Splitting at the marker gives one part more than there are markers. Skipping the first
        // part leaves one per marker, so a texture name that was marked twice would fail here.
        Assert.Single(again!.Texture.Name.Split("[DiscreteIcons]").Skip(1));
    }

    /// <summary>
    /// Without a holder the bundle opens but nothing points to its atlas, while the damaged one is
    /// three bytes that are no bundle.
    /// </summary>
    [Theory]
    [InlineData("no holder")]
    [InlineData("damaged")]
    public void AUselessAtlasIsReportedOnceAndLetsEverybodyGoOn(string fault)
    {
        // This goes to the path the constructor has already used, so it takes the place of the
        // good atlas.
        ShipAtlas(fault == "damaged" ? [1, 2, 3] : AssetGame.Bundle(bundle => bundle.Add("icons.atlas", Sprites("coin"))));
        var answered = false;
        // Whoever waits for the atlas must be answered with null when it fails. The flag stays
        // false if no answer comes or if a sprite does.
        icons.GetIcon(game.Context.content!.Get<SpritesEntry>(Coin)!, sprite => answered = sprite is null);
        LoadAtlas();
        // Asking again after the failure must not add a second report, which Assert.Single checks
        // below.
        icons.AssignIcon(Moss, image);

        Assert.True(answered);
        Assert.Contains(AtlasName, Assert.Single(game.Reports).ToString());
    }

    [Fact]
    public void ANewerAtlasReplacesTheOldOneUnlessItIsUseless()
    {
        LoadAtlas();
        Atlases.Add(1, game.Load(Atlas("unknown")));
        // Null stands for an atlas that could not be used and must not push out the one added just
        // before. Only that one has the sprite unknown.
        Atlases.Add(1, null);
        icons.AssignIcon(Unknown, image);
        Assert.Equal("unknown", image.Sprite?.Name);
    }

    [Fact]
    public void AnInlineIconTakesRoomInATextFromItsAtlasOnAndUntilItsManagerEnds()
    {
        var inline = game.Context.GetSharedObject<IconsSpriteManager>();
        var label = SceneObject.Create<RectTransform>("Label").AddComponent<Label>();
        label.Text = inline.GetIconSprite(Moss, 1, tint: false);
        Assert.Equal("<sprite=\"icon2\" index=0>", label.Text);
        // The tag is already in the text, but it takes no room until the atlas has arrived.
        Assert.Equal(0, label.PreferredWidth);

        LoadAtlas();
        Assert.Equal("<sprite=\"icon2\" index=0 tint=1>", inline.GetIconSprite(Moss, 1, tint: true));
        Assert.True(label.PreferredWidth > 0);

        // Three requests may leave only one report: Chest adds none, and the second request for
        // Unknown is not reported again.
        inline.GetIconSprite(Chest);
        inline.GetIconSprite(Unknown);
        inline.GetIconSprite(Unknown);
        Assert.Contains("[unknown]", Assert.Single(game.Reports).title);

        // The row is fetched before the disposal because it belongs to the content and outlives
        // the manager, so its flag has to be reset.
        var row = game.Context.content!.Get<SpritesEntry>(Moss)!;
        inline.Dispose();
        Assert.Equal(0, label.PreferredWidth);
        Assert.False(row.spriteGenerated);
    }

    /// <summary>
    /// The object is created with a RectTransform, which the resize test relies on when it casts
    /// the image's transform.
    /// </summary>
    private static Image NewImage() => SceneObject.Create<RectTransform>("Icon").AddComponent<Image>();

    private static byte[] Sprites(params string[] names)
    {
        var sprites = new SpriteAtlasWriter();
        foreach (var name in names)
            sprites.Add(name, AssetGame.Picture());
        return sprites.Write();
    }

    private static byte[] Atlas(params string[] names) => AssetGame.Bundle(bundle =>
    {
        bundle.Add("icons.atlas", Sprites(names));
        // The holder finds its atlas by entry name, so the value of spriteAtlas must match the
        // name of the entry added above.
        bundle.Add("holder.asset", AssetGame.Text($$"""{ "type": "{{typeof(SpriteHolder)}}", "fields": { "spriteAtlas": "icons.atlas" } }"""));
    });

    /// <summary>Single icons may load at once, unless another file is ahead of them.</summary>
    private void HoldUpFiles() => game.Context.GetSharedObject<FilesManager>().DefaultQueue.Add(new WaitFramesTask(2));

    private void ShipAtlas(byte[] bundle) => game.Ship(SpriteAtlasesEntry.BUNDLE_PATH + AtlasName, bundle);

    /// <summary>
    /// Waits until the load task for atlas 1 has ended, so requests that waited for it have been
    /// answered when this returns.
    /// </summary>
    private void LoadAtlas() => game.Await(fork => fork.Add(new SpriteAtlasLoadTask(1)));
}
