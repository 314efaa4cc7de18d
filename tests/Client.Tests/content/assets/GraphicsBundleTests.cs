/*
 * Checks the way of a material from RenderHierarchyWriter through JSON and a bundle back onto an
 * instance by RenderHierarchyUtils. Some tests call the parts directly (RestoreMaterials,
 * RestoreHierarchy, ReadMaterial); the rest load a bundle made by Load and instantiate it. The
 * shipped figure is white and RedBody makes it red, so the colour of the copy tells whether the
 * hierarchy was applied. Damaged data should cost the colours and at times a report, but not the
 * copy.
 */
using System.Numerics;
using ObrelBundles;
using ObrelEngine.Infrastructure;
using ObrelEngine.Infrastructure.FileSystem;
using Quarn.ContentBuilder.Bundles;

namespace Quarn.Client.Tests.Content;

public sealed class GraphicsBundleTests : IDisposable
{
    /// <summary>
    /// Two entries that match Figure: the root, without a parent, and its child 0, whose single
    /// slot uses material 0. Tests damage it by replacing pieces of this text, so its spacing
    /// matters to them.
    /// </summary>
    private const string RedBody = """
        {
          "hierarchy": [{ "parent": -1 }, { "parent": 0, "childId": 0, "materialId": [0] }],
          "materials": [{ "name": "skin", "shaderName": "Mobile/Diffuse", "shaderProperties": [{ "type": 0, "name": "_Color", "value": "FF0000FF" }] }]
        }
        """;

    private static readonly Color Red = new(1, 0, 0, 1);

    private readonly AssetGame game = new();

    public void Dispose() => game.Dispose();

    [Fact]
    public void WhatTheBuilderDescribesIsWhatTheClientRestores()
    {
        var texture = new Texture(2, 2) { Name = "body" };
        // Each value set here differs from what a plain material has, so that a value lost on the
        // way shows up below.
        var described = new Material(Shader.Find("Quarn/Interface")!) { Color = Red, MainTexture = texture, RenderQueue = 2500 };
        described.SetFloat("_StencilComp", 2.5f);
        described.SetTextureScale("_MainTex", new Vector2(2, 3));
        described.SetTextureOffset("_MainTex", new Vector2(0.25f, 0.5f));
        var writer = new RenderHierarchyWriter(Figure(described));

        var bare = Plain();
        var instance = Figure(bare);
        // The written hierarchy names textures by their place, so the holder needs the writer's
        // list in the same order.
        instance.AddComponent<TexturesHolder>().textures = [.. writer.Textures];
        var meta = RenderHierarchy.Parse(new TextAsset(writer.Write()).Text)!;
        Assert.True(RenderHierarchyUtils.RestoreMaterials(meta, instance.Transform, "hero"));

        Assert.Equal((described.Shader, Red, texture, 2500, 2.5f), (bare.Shader, bare.Color, bare.MainTexture, bare.RenderQueue, bare.GetFloat("_StencilComp")));
        Assert.Equal((new Vector2(2, 3), new Vector2(0.25f, 0.5f)), (bare.GetTextureScale("_MainTex"), bare.GetTextureOffset("_MainTex")));
        // Except in a retail build, the tag given to RestoreMaterials is put before the name of
        // the texture itself.
        Assert.Equal(CompileConstants.RETAIL ? "body" : "[hero]body", texture.Name);
        Assert.False(Body(instance).ReceivesShadows);
        Assert.Empty(game.Reports);
    }

    /// <summary>
    /// A run of equal ids takes one slot: 0, 0, 1 needs two. 0, 1, 0 has three runs and needs three
    /// slots, and material 0 ends up with the last of them, slot 2. Too few slots, or an id outside
    /// the two materials, makes the restore fail, which is written as null.
    /// </summary>
    [Theory]
    [InlineData(new[] { 0, 0, 1 }, 2, new[] { 0, 1 })]
    [InlineData(new[] { 1, 0 }, 2, new[] { 1, 0 })]
    [InlineData(new[] { 0, 1, 0 }, 3, new[] { 2, 1 })]
    [InlineData(new[] { 0, 1, 0 }, 2, null)]
    [InlineData(new[] { 2 }, 2, null)]
    [InlineData(new[] { -1 }, 2, null)]
    public void EqualNeighboursShareAMaterialSlot(int[] materialIds, int slotCount, int[]? slotOfEachMaterial)
    {
        var slots = Enumerable.Range(0, slotCount).Select(_ => Plain()).ToArray();
        var meta = new RenderHierarchy { hierarchy = [new() { parent = -1 }, new() { materialId = [.. materialIds] }], materials = [new(), new()] };
        var restored = RenderHierarchyUtils.RestoreHierarchy(meta, Figure(slots).Transform);
        // Turns each material into the index of the slot it was given, for comparison with the
        // expected list.
        Assert.Equal(slotOfEachMaterial, restored ? meta.materials.Select(material => Array.IndexOf(slots, material.material)).ToArray() : null);
        Assert.Empty(game.Reports);
    }

    /// <summary>
    /// The default is white. A comma is read as a decimal point, and a colour or vector with too
    /// few digits or parts counts as unreadable. An unknown type, here 5, leaves the property
    /// alone, so the red set beforehand stays.
    /// </summary>
    [Theory]
    [InlineData(ShaderPropertyType.COLOR, "#00FF00", "0;1;0;1")]
    [InlineData(ShaderPropertyType.COLOR, "", "1;1;1;1")]
    [InlineData(ShaderPropertyType.COLOR, "green", "1;1;1;1")]
    [InlineData(ShaderPropertyType.COLOR, "F0", "1;1;1;1")]
    [InlineData(ShaderPropertyType.RANGE, "0,5", "0.5;0;0;0")]
    [InlineData(ShaderPropertyType.FLOAT, "half", "1;1;1;1")]
    [InlineData(ShaderPropertyType.VECTOR, "1;2;3;4", "1;2;3;4")]
    [InlineData(ShaderPropertyType.VECTOR, "1;2", "1;1;1;1")]
    [InlineData((ShaderPropertyType)5, "1", "1;0;0;1")]
    public void AValueThatCannotBeReadIsTheShadersDefault(ShaderPropertyType type, string value, string expected)
    {
        var record = Record(new ShaderProperty { type = type, index = 9, name = "_Color", value = value });
        // Red tells a value put back to the default from one that was never touched.
        record.material!.Color = Red;
        RenderHierarchyUtils.ReadMaterial(null, record);
        Assert.Equal(expected, Vector3Utils.ToString(record.material.GetVector("_Color")));
    }

    /// <summary>
    /// The value is an index into the holder's two textures, so 2 and -1 name none; the texture is
    /// then null and the scale stays 1.
    /// </summary>
    [Theory]
    [InlineData("1", true)]
    [InlineData("2", false)]
    [InlineData("-1", false)]
    [InlineData("", false)]
    public void ATextureIsNamedByItsPlaceAndItsLastSettingsCount(string value, bool isSet)
    {
        var holder = new SceneObject("Root").AddComponent<TexturesHolder>();
        holder.textures = [new Texture(1, 1), new Texture(1, 1)];
        var record = Record(new ShaderProperty { type = ShaderPropertyType.TEX_ENV, name = "_MainTex", value = value });
        // Two settings for texture 1, of which the later one, 3, holds. The setting for texture 0
        // must not reach this material.
        record.textureSettings = [new() { id = 1, scale = new(2) }, new() { id = 1, scale = new(3) }, new() { id = 0, scale = new(4) }];
        RenderHierarchyUtils.ReadMaterial(holder, record);
        Assert.Equal(isSet ? (holder.textures[1], new Vector2(3)) : (null, Vector2.One), (record.material!.MainTexture, record.material.GetTextureScale("_MainTex")));
    }

    [Fact]
    public void AShaderThatIsMissingIsReportedAndReplaced()
    {
        // The four blank properties must add no reports of their own, as just one is expected in
        // all.
        var record = new RenderHierarchyMaterial { name = "skin", shaderName = "Fur", shaderProperties = [new(), new(), new(), new()] };
        RenderHierarchyUtils.ReadMaterial(new SceneObject("Root").AddComponent<TexturesHolder>(), record);
        Assert.Equal(("skin", "Unlit/Texture"), (record.material!.Name, record.material.Shader.Name));
        Assert.Equal("Shader 'Fur' not found, Material: skin, Object: Root", Assert.Single(game.Reports).title);
    }

    [Theory]
    [InlineData(null)]
    [InlineData("{ broken")]
    [InlineData("")]
    [InlineData("""{ "hierarchy": [null] }""")]
    public void WithoutAReadableHierarchyAFileGivesAPlainCopy(string? meta)
    {
        // Given the bare bundle, the method refuses when the hierarchy cannot be read. Given the
        // file holder, it falls back to a copy with the materials as shipped, with or without a
        // tag.
        Assert.False(RenderHierarchyUtils.TryInstantiate(Load(meta).loadedAssetBundle, out _));
        Assert.True(RenderHierarchyUtils.TryInstantiate(Load(meta), out var untagged));
        Assert.True(RenderHierarchyUtils.TryInstantiate(Load(meta), out var tagged, "hero"));
        Assert.All([untagged, tagged], copy => Assert.Equal(Color.White, ColorOf(copy)));
    }

    [Fact]
    public void WithoutATemplateAFileGivesNothing()
    {
        var file = game.Load(AssetGame.Bundle(bundle => bundle.Add("note.txt", [])));
        Assert.False(RenderHierarchyUtils.TryInstantiate(file, out _));
        Assert.False(RenderHierarchyUtils.TryInstantiate(file, out _, "hero"));
    }

    /// <summary>
    /// Child 1 and parent 7 do not exist, and each brings two reports. Material 1 lies beyond the
    /// only one and brings one. The copy is given each time and stays white.
    /// </summary>
    [Theory]
    [InlineData("\"childId\": 0", "\"childId\": 1", "MINOR_RUNTIME_ERROR CONTENT_CORRUPT_GRAPHICS")]
    [InlineData("\"parent\": 0", "\"parent\": 7", "MINOR_RUNTIME_ERROR CONTENT_CORRUPT_GRAPHICS")]
    [InlineData("[0]", "[1]", "CONTENT_CORRUPT_GRAPHICS")]
    public void AnInstanceThatDoesNotFitItsHierarchyIsReportedAndStillGiven(string right, string wrong, string reports)
    {
        Assert.True(RenderHierarchyUtils.TryInstantiate(Load(RedBody.Replace(right, wrong)), out var instance, ""));
        Assert.Equal(Color.White, ColorOf(instance));
        Assert.Equal(reports, string.Join(' ', game.Reports.Select(report => report.key)));
    }

    [Fact]
    public void WithoutATexturesHolderTheRestIsRestoredAndOneReportMade()
    {
        // The red comes from a shader property and needs no texture, so it is restored without the
        // holder.
        Assert.True(RenderHierarchyUtils.TryInstantiate(Load(RedBody, hasHolder: false), out var instance));
        Assert.Equal(Red, ColorOf(instance));
        Assert.Equal(ExcMap.CONTENT_CORRUPT_GRAPHICS, Assert.Single(game.Reports).key);
    }

    [Fact]
    public void AFileRemembersItsHierarchyUntilItIsUnloaded()
    {
        var file = Load(RedBody);
        Assert.True(RenderHierarchyUtils.TryInstantiate(file, out var first, out var firstMeta, ""));
        Assert.True(RenderHierarchyUtils.TryInstantiate(file, out var second, out var secondMeta, ""));
        Assert.Same(firstMeta, secondMeta);
        // The remembered hierarchy is shared, so its renderer always points into the latest
        // instance, not the first.
        Assert.Same(Body(second), secondMeta!.hierarchy[1].renderer);
        // Instances of one file use the same material object, so a change to it would show on
        // both.
        Assert.Same(Body(first).SharedMaterials[0], Body(second).SharedMaterials[0]);

        // Unloading also ends the use of the remembered hierarchy: both forms now give nothing.
        file.Dispose();
        Assert.False(RenderHierarchyUtils.TryInstantiate(file, out _));
        Assert.False(RenderHierarchyUtils.TryInstantiate(file, out _, ""));
    }

    [Theory]
    [InlineData(LoadingMode.Sync)]
    [InlineData(LoadingMode.AsyncSoft)]
    public void InAQueueEveryRequestIsAnsweredOnceAndPooledStepsKeepNothing(LoadingMode mode)
    {
        // One file of each kind: none at all, a full one, one without a template and one without a
        // hierarchy. The expected answers stand in the same order: null, red, null, white.
        FileHolder?[] files = [null, Load(RedBody), game.Load(AssetGame.Bundle(bundle => bundle.Add("note.txt", []))), Load(null)];
        FilesLoadingSettings.tempSynchronousLoading = false;
        FilesLoadingSettings.preferedMode = mode;
        var queue = new TaskQueue("Instances") { context = game.Context };
        // The second round runs on steps that the first has used, so anything they kept would show
        // in its answers.
        for (var round = 0; round < 2; round++)
        {
            var answers = new List<Color?>();
            foreach (var file in files)
                RenderHierarchyUtils.TryInstantiateInQueue(queue, file, instance => answers.Add(instance is null ? null : ColorOf(instance)));
            game.StepUntil(() => answers.Count >= files.Length);
            // Plays on after the last expected answer, so that a request answered twice would make
            // the list too long.
            game.Host.Step(10);
            Assert.Equal([null, Red, null, Color.White], answers);
            Assert.Empty(queue.Tasks);
        }

        Assert.Empty(game.Reports);
    }

    [Fact]
    public void WithTheDeveloperSwitchAnInstanceLogsItsEnd()
    {
        BundlesDeveloperSettings.logInstanceDisable = true;
        Assert.True(RenderHierarchyUtils.TryInstantiate(Load(RedBody), out var instance, "hero"));
        // Built while the instance is alive, because its path and id are needed to find its lines
        // after it is gone.
        var start = $"GraphicsBundleInstance {SceneObjectUtils.GetFullPath(instance)} {instance.InstanceId}, ";
        EngineObject.DestroyNow(instance);

        // The state is the second piece between commas. Only the last two lines are compared,
        // since earlier ones may start the same way.
        var states = EngineConsole.RecentLines().Where(line => line.Text.StartsWith(start)).Select(line => line.Text.Split(", ")[1]);
        Assert.Equal(["disabled", "destroy"], states.TakeLast(2));
        Assert.Empty(game.Reports);
    }

    private static Material Plain() => new(Shader.Find("Unlit/Texture")!);

    /// <summary>
    /// The material is already in place and plain, so a test can colour it before ReadMaterial
    /// works on the record.
    /// </summary>
    private static RenderHierarchyMaterial Record(ShaderProperty property) =>
        new() { shaderName = "Mobile/Diffuse", shaderProperties = [property], material = Plain() };

    /// <summary>
    /// The number of materials given is the number of slots on the body.
    /// </summary>
    private static SceneObject Figure(params Material[] materials)
    {
        var root = new SceneObject("Figure");
        new SceneObject("Body", root.Transform).AddComponent<MeshRenderer>().SharedMaterials = materials;
        return root;
    }

    private static Renderer Body(SceneObject figure) => figure.GetComponentInChildren<Renderer>()!;

    private static Color ColorOf(SceneObject figure) => Body(figure).SharedMaterials[0]!.Color;

    /// <summary>A white figure, whatever its hierarchy says.</summary>
    private FileHolder Load(string? meta, bool hasHolder = true) => game.Load(AssetGame.Bundle(bundle =>
    {
        var material = Plain();
        material.Name = "skin" + MaterialFile.Extension;
        // Stored under the very name the material bears, extension included.
        bundle.Add(material.Name, MaterialFile.Write(material));
        var root = Figure(material);
        if (hasHolder)
            root.AddComponent<TexturesHolder>();
        bundle.AddTemplate("figures/figure" + AssetBundle.TemplateExtension, root);
        // Null leaves the hierarchy file out of the bundle altogether; any other text is stored as
        // it is, readable or not.
        if (meta is not null)
            bundle.Add(RenderHierarchyWriter.FileName, AssetGame.Text(meta));
    }));
}
