using System.Numerics;
using ObjectsInteractionsModule;
using Quarn.ContentBuilder.Bundles;
using Quarn.ContentBuilder.Shapes;

namespace Quarn.ContentBuilder.Models;

/// <summary>Builds scene objects from models. Their meshes go into the bundle once, however often a model is used in a level.</summary>
internal sealed class ModelBuilder(GraphicsBundle bundle, Sources sources)
{
    /// <summary>The height of an item's pivot above the ground: items are placed at this height.</summary>
    public const float ItemPivot = FreePlaces.ItemHeight;

    public const string StalkName = "stalk";

    private const float PaymentRadius = 0.52f;
    private const float PaymentThickness = 0.26f;
    private const float StalkStep = 0.55f;
    private const float StalkDepth = 12;

    /// <summary>The radii of a stalk's steps, downwards, as shares of the model's lowest plate. The last step goes all the way down.</summary>
    private static readonly float[] StalkShares = [0.85f, 0.78f, 0.71f, 0.64f, 0.57f, 0.5f, 0.43f];

    /// <summary>The model of this name, or null if it is missing or invalid, which the rules report.</summary>
    public ModelSource? Find(string name) => ModelSource.Find(sources, name);

    /// <summary>Builds an item that can be swallowed, as one mesh around its pivot.</summary>
    public SceneObject? BuildItem(string name, Transform? parent = null)
    {
        if (Find(name) is not { } model)
            return null;
        var item = new SceneObject(name, parent);
        Show(item, bundle.Get(name, () => MeshOf(Plate.Of(model), new Vector3(0, ItemPivot, 0))));
        item.AddComponent<ConvexCollider>().Mesh = bundle.Get(name + " hull", () => HullOf([.. Plate.Of(model)]));
        return item;
    }

    /// <summary>Builds a model that stands on the ground. Its moving parts are nodes with the names that the source gives them.</summary>
    public SceneObject? Build(string name, Transform? parent = null)
    {
        if (Find(name) is not { } model)
            return null;
        var root = new SceneObject(name, parent);
        if (model.Rig)
        {
            BuildRig(name, model, root);
            return root;
        }

        foreach (var part in Plate.Of(model).GroupBy(plate => plate.Node))
        {
            var origin = part.Key == null ? Vector3.Zero : part.First().Middle;
            var node = part.Key == null ? root : new SceneObject(part.Key, root.Transform);
            node.Transform.LocalPosition = origin;
            Show(node, bundle.Get(part.Key == null ? name : $"{name} {part.Key}", () => MeshOf(part, origin)));
        }

        if (model.Root)
            AddStalk(name, model, root);
        AddAnchors(model, root, []);
        return root;
    }

    /// <summary>Like <see cref="Build"/>, but each plate is an object of its own, so that they can come one by one.</summary>
    /// <param name="plates">Receives the plates, from the bottom up.</param>
    public SceneObject? BuildInPlates(string name, Transform parent, List<SceneObject> plates)
    {
        if (Find(name) is not { } model)
            return null;
        var root = new SceneObject(name, parent);
        foreach (var (index, plate) in Plate.Of(model).Index())
        {
            var holder = plate.Node == null ? root.Transform : root.Transform.Find(plate.Node) ?? AddNode(plate.Node, root.Transform, plate);
            var node = AddNode($"plate {index}", holder, plate).SceneObject;
            Show(node, bundle.Get($"{name} {index}", () => MeshOf([plate], plate.Middle)));
            plates.Add(node);
        }

        if (model.Root)
            AddStalk(name, model, root);
        return root;

        Transform AddNode(string nodeName, Transform holder, Plate plate)
        {
            var node = new SceneObject(nodeName, holder).Transform;
            node.LocalPosition = holder == root.Transform ? plate.Middle : plate.Middle - holder.LocalPosition;
            return node;
        }
    }

    /// <summary>The mesh that flies to a plot when an item is paid: its lowest plate, in one size for all items.</summary>
    public Mesh PaymentMeshOf(string name) => bundle.Get(name + " payment", () =>
    {
        var plate = Plate.Of(Find(name)!).First(plate => plate.Look != Palette.Foot);
        var outline = Array.ConvertAll(plate.Outline, point => point * PaymentRadius / plate.Reach);
        return MeshOf([plate with { Outline = outline, Thickness = PaymentThickness, HasBottom = true }], plate.Middle);
    });

    /// <summary>The names of the nodes that clips can animate. The foot is the root itself, and is not animated.</summary>
    public static IEnumerable<string> NodesOfRig(ModelSource rig) =>
        Enumerable.Range(1, rig.Piles.Sum(pile => pile.Radii.Length)).Select(PlateName).Concat(rig.Anchors.Keys);

    private static string PlateName(int number) => $"plate {number}";

    private static Mesh MeshOf(IEnumerable<Plate> plates, Vector3 origin)
    {
        var mesh = new PlateMesh();
        foreach (var plate in plates)
            plate.AddTo(mesh, origin);
        return mesh.ToMesh("Plates");
    }

    /// <summary>A convex hull of few points: the foot decides what the item falls through, the rest how it tumbles.</summary>
    private static Mesh HullOf(Plate[] plates)
    {
        var points = new List<Vector3>();
        AddCorners(plates[0], plates[0].Middle.Y, 16);
        AddCorners(plates[0], plates[0].Top, 16);
        AddCorners(plates[1], plates[1].Top, 8);
        AddCorners(plates[^1], plates[^1].Top, 8);
        var hull = new Mesh();
        hull.Set(points.ToArray(), []);
        return hull;

        void AddCorners(Plate plate, float height, int most)
        {
            int count = Math.Min(most, plate.Outline.Length);
            for (int i = 0; i < count; i++)
            {
                var corner = plate.Outline[i * plate.Outline.Length / count];
                points.Add(new Vector3(corner.X + plate.Middle.X, height - ItemPivot, corner.Y + plate.Middle.Z));
            }
        }
    }

    /// <summary>Builds the plates as a chain, each a child of the one below, so that a slight lean of all bends the whole figure.</summary>
    private void BuildRig(string name, ModelSource model, SceneObject root)
    {
        root.AddComponent<Animator>();
        var plates = Plate.Of(model).ToArray();
        Show(root, bundle.Get(name + " foot", () => MeshOf([plates[0]], Vector3.Zero)));
        var nodes = new List<(Plate, SceneObject)>();
        var below = root;
        var origin = Vector3.Zero;
        for (int i = 1; i < plates.Length; i++)
        {
            var plate = plates[i];
            var node = new SceneObject(PlateName(i), below.Transform);
            node.Transform.LocalPosition = plate.Middle - origin;
            Show(node, bundle.Get($"{name} {i}", () => MeshOf([plate], plate.Middle)));
            nodes.Add((plate, node));
            (below, origin) = (node, plate.Middle);
        }

        AddAnchors(model, root, nodes);
    }

    /// <summary>Adds the model's anchors. An anchor beside a plate moves with that plate.</summary>
    private static void AddAnchors(ModelSource model, SceneObject root, List<(Plate Plate, SceneObject Node)> nodes)
    {
        foreach (var (name, place) in model.Anchors)
        {
            var (plate, node) = nodes.Find(entry => place[1] >= entry.Plate.Middle.Y && place[1] < entry.Plate.Top);
            var anchor = new SceneObject(name, (node ?? root).Transform);
            anchor.Transform.LocalPosition = new Vector3(place[0], place[1], place[2]) - (plate?.Middle ?? Vector3.Zero);
        }
    }

    /// <summary>Adds the stalk below the ground. It tapers: of a cylinder that just reaches through the pit's wall, only a long hairline would show.</summary>
    private void AddStalk(string name, ModelSource model, SceneObject root)
    {
        var stalk = new SceneObject(StalkName, root.Transform);
        Show(stalk, bundle.Get($"{name} {StalkName}", MakeMesh)).CastsShadows = false;

        Mesh MakeMesh()
        {
            var mesh = new PlateMesh();
            var edge = Palette.Find(model.Colours)!.Value.Edge;
            foreach (var (step, share) in StalkShares.Index())
            {
                float bottom = step == StalkShares.Length - 1 ? -StalkDepth : -(step + 1) * StalkStep;
                mesh.AddWall(PlateMesh.Disc(model.Piles[0].Radii[0] * share), bottom, -step * StalkStep, step % 2 == 0 ? edge : Palette.Cobalt.Edge, isInside: false);
            }

            return mesh.ToMesh("Stalk");
        }
    }

    private MeshRenderer Show(SceneObject target, Mesh mesh)
    {
        var shown = target.AddComponent<MeshRenderer>();

        // Shadows on the plates would hide their lines.
        shown.ReceivesShadows = false;
        shown.Mesh = mesh;
        shown.SharedMaterials = [bundle.Plates];
        return shown;
    }
}
