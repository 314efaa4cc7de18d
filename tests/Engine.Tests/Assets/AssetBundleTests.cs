/*
 * Checks asset bundles from writing to unloading: damage, size limit, lookup by name and type,
 * references, scenes, priorities and failed writes. The tests write a real bundle into a temporary
 * folder with AssetBundleWriter, open it through AssetBundle and compare what comes back.
 * Asynchronous requests end only when the host is stepped, so tests look at them before and after
 * host.Step(). Warnings are counted in the static EngineConsole, which therefore has to be empty
 * when a test begins. Pack and Template build the content, and the components Howl and Den give it
 * references to follow.
 */
using System.Text;

namespace Quarn.Engine.Tests.Assets;

public sealed class AssetBundleTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance for each test case, so a case has its own running host and its
    /// own folder.
    /// </summary>
    private readonly HeadlessHost host = TestHost.Start();
    private readonly string folder = Directory.CreateTempSubdirectory("quarn-test-").FullName;

    public void Dispose()
    {
        // The host stops before the folder goes, so that no running engine is left with its files
        // deleted.
        host.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void NoCutAndNoChangedByteGoesUnnoticed()
    {
        byte[] file = File.ReadAllBytes(Pack("good", ("a.txt", "aaaaaaaaaaaaaaaaaaaa"), ("folder/b.txt", "b")));
        // The untouched file has to open first; otherwise the refusals below would prove nothing.
        Assert.Equal("b", AssetBundle.Open(file)!.Load<TextAsset>("b")!.Text);

        int refused = 0;
        for (int i = 0; i < file.Length; i++)
        {
            byte[] changed = [.. file];
            // Flipping the lowest bit is the smallest change a byte can have. The slice file[..i]
            // then keeps the first i bytes, from the empty file up to one byte short of the whole.
            changed[i] ^= 1;
            Assert.Null(AssetBundle.Open(changed));
            Assert.Null(AssetBundle.Open(file[..i]));
            refused += 2;
            // Both refusals of a round leave a warning, so round i expects 2 * (i + 1) of them.
            // The console shows 500 at most, which is reached at i = 249 and holds from there on.
            Assert.Equal(Math.Min(refused, 500), EngineConsole.RecentLines().Count(line => line.Kind == LogKind.Warning));
        }
    }

    [Theory]
    [InlineData(0, true)]
    [InlineData(1, false)]
    public void ASmallFileCannotFillTheMemory(int more, bool isIntact)
    {
        // The limit applies to the contents together: two halves just fit, while one byte more is
        // refused although each entry alone is far below the limit.
        const int half = BundleFile.GreatestLength / 2;
        using var writer = new AssetBundleWriter();
        writer.Add("a.txt", new byte[half]);
        writer.Add("b.txt", new byte[half + more]);
        Assert.Equal(isIntact, AssetBundle.IsIntact(writer.ToBytes()));
    }

    [Fact]
    public void AMissingFileIsNoneAndOneWarning()
    {
        string path = Path.Combine(folder, "missing.qbundle");
        // Opening directly and opening by request each leave one warning, which makes the two
        // counted at the end. The request reports its failure through Error and still counts as
        // done.
        Assert.Null(AssetBundle.Open(path));
        var request = AssetBundle.OpenAsync(path);
        host.Step();
        Assert.True(request.IsDone);
        Assert.NotNull(request.Error);
        Assert.Equal(2, EngineConsole.RecentLines().Count(line => line.Kind == LogKind.Warning));
    }

    [Theory]
    [InlineData("mobs/wolf.template", typeof(SceneObject), "mobs/wolf.template")]
    [InlineData("mobs/wolf", typeof(SceneObject), "mobs/wolf.template")]
    [InlineData("wolf", typeof(SceneObject), "mobs/wolf.template")]
    [InlineData("wolf", typeof(Howl), "mobs/wolf.template")]
    [InlineData("wolf", typeof(TextAsset), "texts/wolf.json")]
    [InlineData("wolf", typeof(EngineObject), "texts/wolf.json")]
    [InlineData("wolf", typeof(Den), null)]
    [InlineData("Wolf", typeof(TextAsset), null)]
    public void ANameFindsTheFirstAssetThatFits(string name, Type type, string? expected)
    {
        // Three entries share the short name "wolf", so the type decides. SceneObject passes over
        // the text, Howl is found on the template's root, and EngineObject fits both assets and
        // gets the one added first. No entry fits Den, and "Wolf" fails because case counts.
        string path = Path.Combine(folder, "names.qbundle");
        using (var writer = new AssetBundleWriter(path))
        {
            writer.Add("texts/wolf.json", "{}"u8.ToArray());
            writer.AddScene("levels/wolf.scene", [Template("level")]);
            writer.AddTemplate("mobs/wolf.template", Template("the wolf", root => root.AddComponent<Howl>()));
        }

        var bundle = AssetBundle.Open(path)!;
        // The type is known only at run time, so the generic method is built by reflection.
        // GetMethod by name alone needs Load to have no public overload, or it throws.
        var found = (EngineObject?)typeof(AssetBundle).GetMethod(nameof(AssetBundle.Load))!.MakeGenericMethod(type).Invoke(bundle, [name]);
        // A component is compared by the file of its scene object; when nothing was found, both
        // sides are null.
        Assert.Equal(expected, (found is Component component ? component.SceneObject : found)?.FileName);
        // Scenes are listed apart from assets, each list in the order of adding.
        Assert.Equal(["texts/wolf.json", "mobs/wolf.template"], bundle.AssetNames);
        Assert.Equal(["levels/wolf.scene"], bundle.ScenePaths);
    }

    [Fact]
    public void AssetsMayReferToEachOtherInACircle()
    {
        var wolf = Template("wolf");
        var den = new Den { Name = "den.asset" };
        // The circle must be closed before either asset is written: den points to the wolf's Howl,
        // and that Howl points back to den.
        den.Inhabitant = wolf.AddComponent<Howl>();
        den.Inhabitant.Home = den;

        string path = Path.Combine(folder, "circle.qbundle");
        using (var writer = new AssetBundleWriter(path))
        {
            writer.AddTemplate("mobs/wolf.template", wolf);
            writer.Add("den.asset", Encoding.UTF8.GetBytes(DataAssetFile.Write(den)));
        }

        var read = AssetBundle.Open(path)!.Load<Den>("den")!;
        Assert.NotSame(den, read);
        Assert.Equal("wolf", read.Inhabitant!.Name);
        // Coming back to the very same Den shows that the circle was joined up, not read as a
        // second copy.
        Assert.Same(read, read.Inhabitant.Home);
        Assert.DoesNotContain(EngineConsole.RecentLines(), line => line.Kind != LogKind.Log);
    }

    [Fact]
    public void ASceneComesBackEqualWithItsReferences()
    {
        var wolf = Template("wolf", root => root.AddComponent<Howl>());
        var level = Template("level");
        // The references form a chain: the level's Howl points to the child's within the scene,
        // and the child's points to the wolf template, which is a separate entry of the bundle.
        var child = new SceneObject("child", level.Transform);
        child.AddComponent<Howl>().Prey = wolf.GetComponent<Howl>();
        level.AddComponent<Howl>().Prey = child.GetComponent<Howl>();
        string path = Path.Combine(folder, "level.qbundle");
        using (var writer = new AssetBundleWriter(path))
        {
            writer.AddTemplate("mobs/wolf.template", wolf);
            writer.AddScene("levels/level_1.scene", [level]);
        }

        // The scene is unknown until the bundle is open; opening it is enough for Scenes.Load to
        // find "level_1" by its short name.
        Assert.Null(AssetBundle.FindScene("level_1"));
        var bundle = AssetBundle.Open(path)!;
        var loading = Scenes.Load("level_1", SceneLoadMode.Additive);
        Assert.True(host.StepUntil(() => loading.IsDone, 3));
        Assert.Null(loading.Error);

        var read = Scenes.Find("level")!;
        // Comparing the written form covers the whole hierarchy at once. The two checks after it
        // follow the references to the actual objects, first inside the scene and then out to the
        // template in the bundle.
        Assert.Equal(ObjectFile.Write([level]), ObjectFile.Write([read]));
        Assert.Same(Scenes.Find("child")!.GetComponent<Howl>(), read.GetComponent<Howl>()!.Prey);
        Assert.Same(bundle.Load<Howl>("wolf"), read.GetComponent<Howl>()!.Prey!.Prey);
    }

    [Fact]
    public void OneUselessFileLeavesTheOthers()
    {
        var bundle = AssetBundle.Open(Pack("mixed", ("bad.template", "{ half"), ("odd.asset", "{\"type\":\"System.Diagnostics.Process\"}"), ("good.txt", "good")))!;
        Assert.Null(bundle.Load<SceneObject>("bad"));
        // The second attempt fails like the first but must not report again. LoadAll passes both
        // useless files too, and still only two lines are expected in the end.
        Assert.Null(bundle.Load<SceneObject>("bad"));
        Assert.Null(bundle.Load<DataAsset>("odd"));
        Assert.Equal("good", Assert.Single(bundle.LoadAll<EngineObject>()).Name);
        Assert.Equal([LogKind.Warning, LogKind.Error], EngineConsole.RecentLines().Select(line => line.Kind));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void UnloadingDecidesAboutTheAssetsOfThisBundleOnly(bool withObjects)
    {
        string path = Pack("twice", ("a.txt", "a"));
        var (first, second) = (AssetBundle.Open(path)!, AssetBundle.Open(path)!);
        var (asset, other) = (first.Load<TextAsset>("a"), second.Load<TextAsset>("a"));
        // This request is still pending when its bundle is unloaded. It must end with the next
        // step, done and without an asset, so that nobody waits for it forever.
        var late = first.LoadAsync<TextAsset>("a");
        Assert.NotSame(asset, other);

        first.Unload(withObjects);
        host.Step();
        // Only the asset of the first bundle depends on the flag. The second bundle came from the
        // same file but has its own objects, and the unloaded bundle itself is gone in both cases.
        Assert.Equal((!withObjects, true, false), (asset.Exists(), other.Exists(), first.Exists()));
        Assert.Equal((true, null), (late.IsDone, late.Asset));
        Assert.Throws<InvalidOperationException>(() => first.Load<TextAsset>("a"));
    }

    [Fact]
    public void BundlesAndAssetsLoadBesideTheGameTheMostUrgentFirst()
    {
        var ended = new List<string>();
        // The requests are made in the order low, high, second low. Priority 5 overtakes, and
        // equal priorities keep the order of asking.
        foreach (var (name, priority) in new[] { ("low", 0), ("high", 5), ("second low", 0) })
            AssetBundle.OpenAsync(Pack(name, ("a.txt", name)), priority).Completed += ending => ended.Add(((BundleRequest)ending).Bundle!.Name);
        Assert.Empty(ended);
        host.Step();
        Assert.Equal(["high.qbundle", "low.qbundle", "second low.qbundle"], ended);

        var bundle = AssetBundle.Open(Path.Combine(folder, "high.qbundle"))!;
        var asset = bundle.LoadAsync<TextAsset>("a");
        var missing = bundle.LoadAsync<SceneObject>("a");
        Assert.False(asset.IsDone);
        host.Step();
        // Loading directly and by request share one object. The other request asks for a text as a
        // SceneObject, so it ends with an error instead of an asset.
        Assert.Same(bundle.Load<TextAsset>("a"), asset.Asset);
        Assert.Equal((true, null), (missing.IsDone, missing.Asset));
        Assert.NotNull(missing.Error);
    }

    [Fact]
    public void AWriterThatFailsLeavesTheOldFile()
    {
        string path = Pack("kept", ("a.txt", "old"));
        byte[] old = File.ReadAllBytes(path);
        Assert.Throws<ArgumentException>(() =>
        {
            // The using declaration disposes the writer while the exception from the doubled name
            // passes through, so disposal after a failure must not replace the file at this path.
            using var writer = new AssetBundleWriter(path);
            writer.Add("a.txt", [1]);
            writer.Add("a.txt", [2]);
        });
        Assert.Equal(old, File.ReadAllBytes(path));
        // Equal content gives equal bytes, whatever the bundle is called.
        Assert.Equal(old, File.ReadAllBytes(Pack("again", ("a.txt", "old"))));
    }

    private static SceneObject Template(string name, Action<SceneObject>? fill = null)
    {
        var root = SceneObject.CreateTemplate(name, new Transform());
        fill?.Invoke(root);
        return root;
    }

    private string Pack(string name, params (string Name, string Text)[] texts)
    {
        string path = Path.Combine(folder, name + AssetBundle.Extension);
        // The writer is disposed as the method returns, so the caller gets the path of a finished
        // file.
        using var writer = new AssetBundleWriter(path);
        foreach (var (file, text) in texts)
            writer.Add(file, Encoding.UTF8.GetBytes(text));
        return path;
    }

    private sealed class Howl : Component
    {
        /// <summary>
        /// Stored fields are what the tests expect to survive writing and reading; the properties
        /// only give access to them.
        /// </summary>
        [Stored] private Den? home = null;
        [Stored] private Howl? prey = null;

        public Howl? Prey { get => prey; set => prey = value; }

        public Den? Home { get => home; set => home = value; }
    }

    private sealed class Den : DataAsset
    {
        [Stored] private Howl? inhabitant = null;

        public Howl? Inhabitant { get => inhabitant; set => inhabitant = value; }
    }
}
