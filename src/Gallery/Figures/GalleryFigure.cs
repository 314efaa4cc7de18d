using System.Numerics;
using AnimationsModule;
using MobGraphics;
using QuarnGameContent;

namespace Quarn.Gallery;

/// <summary>One figure of the gallery. It outlives its view, which can be destroyed and made anew where it stood.</summary>
public sealed class GalleryFigure : IDisposable
{
    private const float BlowFadeSeconds = 0.06f;

    private const string Tree = """
        { "root": { "task": "Repeater", "children": [
          { "task": "Sequence", "children": [
            { "task": "GalleryWalkTask" },
            { "task": "GalleryRestTask", "seconds": 0.5 },
            { "task": "GalleryStrikeTask" },
            { "task": "GalleryRestTask", "seconds": 0.4 },
            { "task": "GalleryStrikeTask" },
            { "task": "GalleryRestTask", "seconds": 2.5 }
          ] }
        ] } }
        """;

    /// <summary>From each to the next, buildings are in the way.</summary>
    private static readonly Vector3[] Points =
    [
        new(-7, 0, -3), new(6.8f, 0, 5.5f), new(-3, 0, -8), new(-1.5f, 0, 12.5f), new(1, 0, -9), new(-6.8f, 0, 5.5f), new(7, 0, -3.5f), new(3, 0, 12),
    ];

    private readonly Context context;
    private readonly QuarnMobsEntry row;
    private readonly float size;
    private int point;

    public GalleryFigure(Context context, QuarnMobsEntry row, float size, int firstPoint)
    {
        this.context = context;
        this.row = row;
        this.size = size;
        point = firstPoint;
        Load(Goal, Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.Atan2(-Goal.X, -Goal.Z)));
        GoOn();
    }

    public MobViewController Mob { get; private set; } = null!;

    /// <summary>None while the view loads.</summary>
    public NavMeshAgent? Agent => Mob.View?.NavMeshAgent;

    public Vector3 Place => Mob.SceneObject.OrNone()?.Transform.Position ?? Goal;

    public Vector3 Goal => Points[point % Points.Length];

    /// <summary>Takes the next point as its goal.</summary>
    public void GoOn() => point++;

    /// <summary>The point that lies so far along its way, or the way's end.</summary>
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

    /// <returns>None when it cannot strike now.</returns>
    public AnimationArgs? Strike()
    {
        var blow = new AnimationArgs { stateName = "hit", transitionDuration = BlowFadeSeconds, allowIdleFallback = true };
        return Mob.Play(blow) && !blow.Dropped ? blow : null;
    }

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
        instance.AddComponent<GalleryFigureLink>().Figure = this;
        instance.AddComponent<BehaviourTree>().ExternalTree = TreeAsset.Read(Tree, nameof(GalleryFigure));
    }
}

/// <summary>Leads the tasks of a tree to their figure.</summary>
internal sealed class GalleryFigureLink : Component
{
    public GalleryFigure Figure { get; set; } = null!;
}
