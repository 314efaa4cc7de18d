/*
 * Checks which template TemplatesManager picks by name and by component type. The InterfaceGame is
 * filled with two holder bundles, loaded by name in the first test, and two single templates that
 * the second test finds by type. Each template carries a child named after its holder, so a copy
 * shows where it came from.
 */
using Quarn.Client.Tests.Ui;
using TemplatesManagement;

namespace Quarn.Client.Tests.Content;

public sealed class TemplatesTests : IDisposable
{
    private readonly InterfaceGame game = new(resources =>
    {
        // Both holders have a Dialog, which makes the choice between them visible.
        AddHolder(resources, "first", "Dialog", "Panel");
        AddHolder(resources, "second", "Dialog");
        // The subclass is put under the earlier name, so taking the first match would wrongly give
        // it for Marker.
        resources.AddTemplate("a" + AssetBundle.TemplateExtension, new SceneObject("Special").AddComponent<SpecialMarker>().SceneObject);
        resources.AddTemplate("b" + AssetBundle.TemplateExtension, new SceneObject("Plain").AddComponent<Marker>().SceneObject);
    });

    public void Dispose() => game.Dispose();

    [Fact]
    public void TheFirstTemplateOfANameCountsAndContextsBelowKnowIt()
    {
        var above = game.Context.shared.Add<TemplatesManager>();
        above.Load("first");
        above.Load("second");
        above.Load("first");
        // Loads nothing itself, so whatever it finds comes from the manager in the context above.
        var below = new Context("Level", game.Context).shared.Add<TemplatesManager>();

        var parent = new SceneObject("Parent").Transform;
        var copy = below.Instantiate("Dialog", "My", parent);
        // The copy is named by prefix plus template name, and its child "first" shows that the
        // earlier holder won.
        Assert.Equal(("MyDialog", "first", parent), (copy.Name, copy.Transform.GetChild(0).Name, copy.Transform.Parent));
        Assert.True(copy.ActiveInHierarchy);
        Assert.Null(Scenes.Find("Dialog"));
        // Still just Dialog and Panel under the root: neither the repeated load nor the copy added
        // a child to the loaded holder.
        Assert.Equal(2, above.GetTemplate("Panel")!.Transform.Root.ChildCount);
        Assert.Throws<InvalidOperationException>(() => below.Instantiate("Nothing", null, null));
    }

    [Fact]
    public void ByTypeTheExactOneComesBeforeASubclass()
    {
        var templates = game.Context.shared.Add<TemplatesManager>();
        Assert.IsType<Marker>(templates.Instantiate<Marker>(silent: false));
        // AnyMarker is abstract, so there is no exact match and a subclass has to do.
        Assert.IsType<SpecialMarker>(templates.Instantiate<AnyMarker>(silent: false));
        Assert.Null(templates.Instantiate<Camera>(silent: true));
    }

    private static void AddHolder(AssetBundleWriter resources, string name, params string[] templates)
    {
        var root = new SceneObject(name);
        // Read from the inside out: the template is made under the root, a child with the holder's
        // name is made under the template, and Parent leads back from that child to the template,
        // which goes into the array.
        root.AddComponent<TemplatesHolder>().templates = Array.ConvertAll(
            templates, template => new SceneObject(name, new SceneObject(template, root.Transform).Transform).Transform.Parent!.SceneObject);
        resources.AddTemplate(name + AssetBundle.TemplateExtension, root);
    }

    private abstract class AnyMarker : Component;

    private class Marker : AnyMarker;

    private sealed class SpecialMarker : Marker;
}
