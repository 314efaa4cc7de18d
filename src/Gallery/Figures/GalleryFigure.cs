using System.Numerics;
using AnimationsModule;
using MobGraphics;
using QuarnGameBase;
using QuarnGameContent;

namespace Quarn.Gallery;

/// <summary>One figure of the gallery. It outlives its view, which can be destroyed and made anew where it stood.</summary>
public sealed class GalleryFigure : IDisposable
{
    private const float BlowFadeSeconds = 0.06f;

    /// <summary>The way points. Buildings block the straight line from each to the next.</summary>
    private static readonly Vector3[] Points =
    [
        new(-7, 0, -3), new(6.8f, 0, 5.5f), new(-3, 0, -8), new(-1.5f, 0, 12.5f), new(1, 0, -9), new(-6.8f, 0, 5.5f), new(7, 0, -3.5f), new(3, 0, 12),
    ];

    private readonly Context context;
    private readonly QuarnMobsEntry row;
    private readonly float size;
    private readonly string tree;

    /// <summary>The tree's variable that holds the index into the points; set once the view exists.</summary>
    private SharedInt point;

    /// <param name="tree">One of <see cref="GalleryTrees"/>.</param>
    /// <param name="firstPoint">The index of the point at which it starts.</param>
    public GalleryFigure(Context context, QuarnMobsEntry row, string tree, float size, int firstPoint)
    {
        this.context = context;
        this.row = row;
        this.tree = tree;
        this.size = size;
        point = new SharedInt { Value = (firstPoint + 1) % Points.Length };
        var start = Points[firstPoint % Points.Length];
        Load(start, Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.Atan2(-start.X, -start.Z)));
    }

    public MobViewController Mob { get; private set; } = null!;

    /// <summary>The navigation agent; null while the view loads.</summary>
    public NavMeshAgent? Agent => Mob.View?.NavMeshAgent;

    public Vector3 Place => Mob.SceneObject.OrNone()?.Transform.Position ?? Goal;

    /// <summary>Where it goes next, if it walks the rounds.</summary>
    public Vector3 Goal => Points[point.Value];

    /// <summary>The point at this distance along its path, or the path's end.</summary>
    public Vector3 PlaceAhead(float distance)
    {
        var place = Place;
        foreach (var corner in Agent.Exists() ? Agent.Corners : [])
        {
            float leg = Vector3.Distance(place, corner);
            if (leg > distance)
                return Vector3.Lerp(place, corner, distance / leg);
            (place, distance) = (corner, distance - leg);
        }

        return place;
    }

    public void Strike() => Mob.Play(new AnimationArgs { stateName = "hit", transitionDuration = BlowFadeSeconds, allowIdleFallback = true });

    public void Rebuild()
    {
        var (place, rotation) = (Place, Mob.SceneObject.OrNone()?.Transform.Rotation ?? Quaternion.Identity);
        Mob.Dispose();
        Load(place, rotation);
    }

    public void Dispose() => Mob.Dispose();

    private void Load(Vector3 place, Quaternion rotation)
    {
        Mob = new MobViewController(context, row);
        Mob.Load(new MobLoadArgs { callback = () => SetUp(place, rotation) });
    }

    private void SetUp(Vector3 place, Quaternion rotation)
    {
        if (Mob.SceneObject.OrNone() is not { } instance)
            return;
        (instance.Transform.Position, instance.Transform.Rotation, instance.Transform.LocalScale) = (place, rotation, new Vector3(size));
        Mob.InitNavmesh();

        // It stops for a blow, and walks on afterwards.
        Mob.View!.AnimatorModel.preferMovement = false;
        instance.AddComponent<MobHierarchy>().view = Mob;
        StartTree(instance);
    }

    private void StartTree(SceneObject instance)
    {
        var running = instance.AddComponent<BehaviourTree>();
        running.ExternalTree = TreeAsset.Read(tree, nameof(GalleryTrees));
        running.SetVariable("self", new SharedSceneObject { Value = instance });
        running.SetVariable("node", new SharedTransform { Value = instance.Transform });
        running.SetVariable("way", (SharedVector3List)Points);
        running.SetVariable("point", point);
        point = (SharedInt)running.GetVariable("point")!;
    }
}
