/*
 * Runs the headless game up to play and compares the packed content with what the game makes of
 * it. The constructor steps the host until the content is loaded and keeps the permanent context,
 * from which the tests take their managers and table rows. Loading and effects advance only while
 * the host is stepped, so each result is awaited over a limited number of frames. Each test ends
 * by requiring that no error was logged.
 */
using FxcontentModule;
using GraphicsModelUtils;
using ObjectsInteractionsContentModule;
using ObrelBundles;
using ObrelEngine.Infrastructure.FileSystem;
using SpriteAtlasModule;

namespace Quarn.Game.Tests.Content;

/// <summary>What the content builder has packed, as the running game reads it.</summary>
public sealed class ShippedAssetsTests : IDisposable
{
    private readonly HeadlessHost host = GameRun.Start();
    private readonly Context permanent;

    public ShippedAssetsTests()
    {
        host.StepUntilPlaying();
        Assert.True(Context.root.TryFindContext("Permanent", out permanent!));
    }

    public void Dispose() => host.Dispose();

    [Fact]
    public void EveryThingFigureAndEffectFitsItsHierarchyAndLooksAsItWasBuilt()
    {
        var paths = Rows<ProductionItemsEntry>().Select(row => row.GetFullBundlePath())
            .Concat(Rows<ItemModelEntry>().Select(row => row.GetFullBundlePath()))
            .Concat(Rows<EffectsEntry>().Select(row => row.GetFullBundlePath()))
            .Where(path => path.EndsWith(AssetBundle.Extension));
        // Assert.All goes on after a failure and reports the failing paths together.
        Assert.All(paths, path =>
        {
            var file = permanent.GetSharedObject<FilesManager>().AddLoadBundleTask(path, null)!;
            Assert.True(host.StepUntil(() => file.Done, 600));

            // From a bundle of its own: the game's may have been restored already.
            var built = AssetBundle.Open(file.args.remoteUrl)!.LoadAll<SceneObject>().Single();
            Assert.True(RenderHierarchyUtils.TryInstantiate(file, out var instance, out var hierarchy, ""));
            Assert.NotEmpty(hierarchy!.materials);
            // From the second node on, the recorded name must be that of the transform tied to it,
            // which fails if the hierarchy and the bundle disagree in order.
            Assert.All(hierarchy.hierarchy.Skip(1), node => Assert.Equal(node.name, node.transform!.Name));
            Assert.Equal(Looks(built), Looks(instance));
        });
        Assert.Empty(GameRun.Errors());
    }

    [Fact]
    public void EveryIconReachesAnImageAndThoseOfTheAtlasAText()
    {
        Assert.All(Rows<SpritesEntry>(), icon =>
        {
            // A fresh image for each icon keeps the sprite of the one before from satisfying the
            // wait.
            var image = SceneObject.Create<RectTransform>("Icon").AddComponent<Image>();
            permanent.GetSharedObject<IconsManager>().AssignIcon(icon, image);
            Assert.True(host.StepUntil(() => image.Sprite.Exists() && image.Enabled, 600));

            var label = SceneObject.Create<RectTransform>("Text").AddComponent<Label>();
            label.Text = permanent.GetSharedObject<IconsSpriteManager>().GetIconSprite(icon);
            // This works both ways: an atlas icon must give the label a width, and any other icon
            // must leave it without one.
            Assert.Equal(icon.IsAtlasIcon, label.PreferredWidth > 0);
        });
        Assert.Empty(GameRun.Errors());
    }

    [Fact]
    public void EveryEffectFliesStandsStillInAPauseAndEnds()
    {
        Assert.All(Rows<EffectsEntry>().Where(effect => effect.TryGetFullBundlePath(out _)), effect =>
        {
            // Set anew for each effect, because a failure during the pause below would leave the
            // scale at 0 for the next one.
            Time.Scale = 1;
            permanent.GetSharedObject<FXManager>().PlayDebug(effect.Id);
            host.Step(2);
            var plates = Scenes.FindFirst<ParticleRenderer>()!;
            var early = plates.Bounds;
            host.Step(2);
            var later = plates.Bounds;
            Assert.NotEqual(early, later);

            Time.Scale = 0;
            // These 30 frames of 0.1 seconds pass 3 seconds, yet the bounds must stay those taken
            // before the pause.
            host.Step(30, 0.1f);
            Assert.Equal((true, later), (plates.SceneObject.ActiveInHierarchy, plates.Bounds));

            Time.Scale = 1;
            Assert.True(host.StepUntil(() => !plates.SceneObject.ActiveInHierarchy, maxFrames: 600, seconds: 0.1f));
        });
        Assert.Empty(GameRun.Errors());
    }

    /// <summary>
    /// Gives one entry for each material of each renderer, inactive ones included. The entries are
    /// compared in sequence, so the order of the renderers counts too.
    /// </summary>
    private static IEnumerable<(Shader, Color32, int)> Looks(SceneObject root)
    {
        var renderers = new List<Renderer>();
        root.GetComponentsInChildren(renderers, includeInactive: true);
        return renderers.SelectMany(renderer => renderer.SharedMaterials).Select(material => (material!.Shader, (Color32)material.Color, material.RenderQueue));
    }

    private List<T> Rows<T>() where T : class
    {
        var rows = permanent.content!.GetMap<T>().Values.ToList();
        // Assert.All passes on an empty list, so an empty table must fail here.
        Assert.NotEmpty(rows);
        return rows;
    }
}
