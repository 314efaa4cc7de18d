using System.Numerics;

namespace Quarn.Gallery;

/// <summary>A pit that wanders and grows. Things stand before it and behind it, tip over its rim and fall; lines and marks on the floor are cut as the floor is.</summary>
public sealed class GalleryFloor : GalleryScene
{
    private readonly List<Item> items = [];
    private Pit pit = null!;
    private Camera main = null!;

    public override int PictureFrame => 250;

    protected override void Build()
    {
        var stage = new Stage(new Vector2(14, 14));
        pit = new Pit(stage, default);
        main = Stage.AddCamera(default, 28);
        var marks = new PlateMesh().AddFace(PlateMesh.Disc(1.25f), 0.012f, Palette.Own.Top, Vector3.UnitY);
        for (int i = 0; i < 8; i++)
            marks.AddArc(0.9f, 1.16f, i * 45, i * 45 + 37, 0.014f, i < 3 ? Palette.Moss.Edge : Palette.Moss.Top);
        var plot = marks.ToMesh("Plot");
        Mesh[] meshes = [Models.MossSmall, Models.EmberSmall, Models.MossMiddle, Models.Enemy, Models.MossSmall, Models.EmberSmall, Models.EmberMiddle, Models.Enemy];
        for (int i = 0; i < 40; i++)
        {
            // Along the path, to its left and right by turns.
            var place = PathAt(i / 40f * 2 * MathF.PI) * (1 + (i % 4 - 1.5f) * 0.22f);
            var mesh = meshes[i % meshes.Length];
            items.Add(new Item(stage.Add(mesh, place, i * 50), mesh == Models.MossMiddle || mesh == Models.EmberMiddle ? 1.32f : 0.45f));
        }

        foreach (float turn in new[] { 0.9f, 2.6f, 4.2f, 5.6f })
            stage.AddFlat(plot, PathAt(turn) * 1.15f);
        stage.Add(Models.Tower, new Vector3(0, 0, 2.6f)).ReceivesShadows = true;
    }

    protected override void Update()
    {
        float seconds = (float)Time.Elapsed;
        pit.Position = PathAt(seconds * 0.55f);
        pit.Radius = 1.6f + 0.7f * MathF.Sin(seconds * 0.8f - 1.5f);
        Stage.Aim(main, pit.Position, 12 + 16 * pit.Radius);
        foreach (var item in items)
            item.Move(pit, Time.DeltaTime);
    }

    private static Vector3 PathAt(float angle) => new(MathF.Sin(angle) * 7.5f, 0, MathF.Cos(angle) * 6.5f);

    /// <summary>An item with a minimal simulated fall, just enough to see where things vanish.</summary>
    private sealed class Item(MeshRenderer shown, float radius)
    {
        private const float Gravity = 14;

        private readonly Vector3 home = shown.Transform.Position;
        private readonly Quaternion upright = shown.Transform.Rotation;
        private float lean;
        private float speed;
        private float rest;

        public void Move(Pit pit, float seconds)
        {
            var node = shown.Transform;
            var away = (node.Position - pit.Position) with { Y = 0 };
            if (node.Position.Y < -4 * pit.Radius)
                Return(seconds, away);
            else if (speed > 0 || away.Length() < pit.Radius - radius * 0.35f && radius < pit.Radius)
                Fall(node, away, pit.Radius, seconds);
        }

        private void Fall(Transform node, Vector3 away, float pitRadius, float seconds)
        {
            speed += Gravity * seconds;
            lean = MathF.Min(lean + seconds * 3, 1.2f);
            var outwards = away.LengthSquared() > 1e-4f ? Vector3.Normalize(away) : Vector3.UnitX;
            var axis = Vector3.Cross(outwards, Vector3.UnitY);
            node.Rotation = Quaternion.CreateFromAxisAngle(axis, lean) * upright;

            // The wall of the pit carries it along.
            float room = MathF.Max(pitRadius - radius, 0);
            var inside = away.Length() > room ? outwards * room - away : Vector3.Zero;
            node.Position += new Vector3(inside.X * MathF.Min(1, seconds * 8), -speed * seconds, inside.Z * MathF.Min(1, seconds * 8));
        }

        private void Return(float seconds, Vector3 away)
        {
            shown.Enabled = false;
            rest += seconds;
            if (rest < 4 || away.Length() < 6)
                return;
            (lean, speed, rest) = (0, 0, 0);
            shown.Transform.Position = home;
            shown.Transform.Rotation = upright;
            shown.Enabled = true;
        }
    }
}
