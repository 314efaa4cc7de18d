/*
 * Benchmarks scene objects on one headless host that Start fills once and the benchmarks share.
 * The settled frame steps a crowd of nodes, the copy starts from a small template, and the two
 * loading benchmarks split the work into parsing text and building objects from a file parsed in
 * advance. Whatever a benchmark creates it also destroys, so the crowd stays the same size.
 */
using System.Numerics;
using BenchmarkDotNet.Attributes;

namespace Quarn.Benchmarks.Objects;

/// <summary>What scene objects cost: a frame in which nothing happens, copies, and loading.</summary>
public class ObjectBenchmarks
{
    private const int Updating = 1000;
    private const int Silent = 10_000;
    private const int TemplateObjects = 30;
    private const int SceneObjects = 2000;

    private HeadlessHost host = null!;
    private SceneObject template = null!;
    private string sceneText = "";
    private ObjectFile sceneFile = null!;

    [GlobalSetup]
    public void Start()
    {
        host = new HeadlessHost(new HostOptions { GameAssemblies = [typeof(ObjectBenchmarks).Assembly] });
        template = MakeTree(TemplateObjects);
        sceneText = ObjectFile.Write([MakeTree(SceneObjects)]);
        sceneFile = Parse();
        for (int i = 0; i < Updating; i++)
        {
            var node = new SceneObject("node");
            node.AddComponent<Counter>();
            // Ten silent parts for each node, which makes 10,000 beside the 1,000 counters.
            for (int j = 0; j < Silent / Updating; j++)
                node.AddComponent<Part>();
        }

        // Lets the work of the first frames pass before anything is measured.
        host.Step(10);
    }

    [GlobalCleanup]
    public void End() => host.Dispose();

    [Benchmark]
    public void SettledFrame() => host.Step();

    [Benchmark]
    public void CopyAndDestroyTemplate() => EngineObject.DestroyNow(EngineObject.Instantiate(template));

    /// <summary>The share of loading that runs beside the main thread.</summary>
    [Benchmark]
    public void ReadScene() => Parse();

    /// <summary>The main thread's share, and the end of the objects.</summary>
    [Benchmark]
    public void BuildAndDestroyScene()
    {
        var scene = new Scene("level");
        // The parsed file is used again in each run. Keep the order: Build makes the roots, Fill
        // follows on the same file, and only then does the scene wake them.
        List<SceneObject> roots = sceneFile.Build();
        sceneFile.Fill();
        scene.Wake(roots);
        scene.DestroyRoots();
    }

    /// <summary>
    /// The count includes the root, which has no parts. Every fifth node becomes the next parent
    /// and every twentieth leads back to the root: 1 to 5 hang on the root, 6 to 10 on node 5, 11
    /// to 15 on node 10, 16 to 20 on node 15, and 21 on the root again.
    /// </summary>
    private static SceneObject MakeTree(int count)
    {
        SceneObject root = SceneObject.CreateTemplate("root", new Transform());
        Transform parent = root.Transform;
        for (int i = 1; i < count; i++)
        {
            var node = new SceneObject($"node {i}", parent);
            node.AddComponent<Part>();
            node.AddComponent<Part>();
            if (i % 5 == 0)
                parent = i % 20 == 0 ? root.Transform : node.Transform;
        }

        return root;
    }

    private ObjectFile Parse() => ObjectFile.Parse(sceneText, "level.scene", static (_, _) => null);

    /// <summary>
    /// Has no Update, so it adds no such call to a frame; its stored fields of many types give
    /// copying and loading something to do.
    /// </summary>
    private sealed class Part : Component
    {
        [Stored] public Vector3 Size = Vector3.One;
        [Stored] public Color Color = Color.White;
        [Stored] public float Speed = 1;
        [Stored] public int Count = 3;
        [Stored] public string Title = "part";
        [Stored] public bool IsOpen = true;
        [Stored] public Transform? Target = null;
        [Stored] public float[] Levels = [1, 2, 3];
    }

    private sealed class Counter : Component
    {
        private int frames;

        protected internal override void Update() => frames++;
    }
}
