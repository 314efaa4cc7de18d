/*
 * Checks Resources, which serves the content built into a game by path and lets the host's options
 * replace or add texts. The constructor writes the built-in bundle first and only then starts a
 * host on that folder, and the tests query Resources through static calls. Templates are told
 * apart by the component on their root, for which Template builds a root and a child with
 * different components.
 */
using System.Runtime.CompilerServices;

namespace Quarn.Engine.Tests.Assets;

public sealed class ResourcesTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("quarn-test-").FullName;
    private readonly HeadlessHost host;

    public ResourcesTests()
    {
        using (var writer = new AssetBundleWriter(Path.Combine(folder, Resources.FileName)))
        {
            // The widgets are added as b, a, c, so that a result in alphabetical order can't come
            // from the order of adding.
            writer.Add("version.txt", "1.0.0.0"u8.ToArray());
            writer.Add("langs/en.json", "built in"u8.ToArray());
            writer.AddTemplate("widgets/b.template", Template<Gauge>());
            writer.AddTemplate("widgets/a.template", Template<RoundGauge>());
            writer.AddTemplate("Other.template", Template<Component2>());
            writer.AddTemplate("widgets/c.template", Template<Gauge>());
        }
        host = new HeadlessHost(new HostOptions
        {
            GameAssemblies = [typeof(ResourcesTests).Assembly],
            ContentFolder = folder,
            Texts = new Dictionary<string, string> { ["langs/en"] = "replaced", ["langs/ru"] = "added" },
        });
    }

    public void Dispose()
    {
        host.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    [Theory]
    [InlineData("version", "1.0.0.0")]
    [InlineData("langs/en", "replaced")]
    [InlineData("langs/ru", "added")]
    [InlineData("en", null)]
    [InlineData("langs/en.json", null)]
    public void TextsAreFoundByPathAndMissingOnesAreNormal(string path, string? text)
    {
        // Unlike in a bundle, the path must be whole and without its extension: "en" and
        // "langs/en.json" find nothing. A miss gives null and leaves no line in the console.
        Assert.Equal(text, Resources.LoadText(path));
        Assert.Empty(EngineConsole.RecentLines());
    }

    [Fact]
    public void TemplatesAreFoundByTheirRootWithoutLoadingThem()
    {
        // An exact match comes before a derived type, and paths are alphabetical within each
        // group: b and c have a Gauge, a has a RoundGauge. For the interface no match is exact, so
        // the order is a, b, c.
        Assert.Equal(["widgets/b", "widgets/c", "widgets/a"], Resources.FindTemplates(typeof(Gauge)));
        Assert.Equal(["widgets/a"], Resources.FindTemplates(typeof(RoundGauge)));
        Assert.Equal(["widgets/a", "widgets/b", "widgets/c"], Resources.FindTemplates(typeof(IGauge)));
        Assert.DoesNotContain(Resources.BuiltIn!.Files, file => file.IsLoaded);

        Assert.Equal(["Other", "widgets/a", "widgets/b", "widgets/c"], Resources.LoadAll<SceneObject>().Select(template => Path.ChangeExtension(template.FileName, null)));
    }

    [Fact]
    public void WhatNobodyHoldsIsFreedAndLoadsAnew()
    {
        // The comparison further down uses this variable again, which keeps the asset reachable
        // while the unused ones are freed.
        var held = Resources.Load<TextAsset>("version");
        var forgotten = LoadAndForget();
        var operation = Resources.UnloadUnused();
        host.Step();

        Assert.True(operation.IsDone);
        Assert.False(forgotten.TryGetTarget(out _));
        Assert.Same(held, Resources.Load<TextAsset>("version"));
        Assert.Equal("added", Resources.LoadText("langs/ru"));
    }

    // Apart, so that no variable of the test keeps it alive.
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static WeakReference<TextAsset> LoadAndForget() => new(Resources.Load<TextAsset>("langs/ru")!);

    private static SceneObject Template<T>() where T : Component, new()
    {
        var root = SceneObject.CreateTemplate("root", new Transform());
        var child = new SceneObject("child", root.Transform);
        // Each template has a Gauge on its child. "Other" must still not be found as a Gauge,
        // since only the root counts.
        child.AddComponent<Gauge>();
        root.AddComponent<T>();
        return root;
    }

    private interface IGauge;

    private class Gauge : Component, IGauge;

    private sealed class RoundGauge : Gauge;

    private sealed class Component2 : Component;
}
