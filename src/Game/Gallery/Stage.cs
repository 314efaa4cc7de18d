/*
 * Builds a lit scene around an eight-sided piece of ground and puts meshes into it. The
 * constructor sets HalfSize first, because the ground, its contour lines and the land all take
 * their outline from Octagon, which reads it. The public Add methods differ in material and
 * shadows and share one private Add that makes the object. The camera is separate: AddCamera makes
 * one, and Aim can point it elsewhere later.
 */
using System.Numerics;

namespace Quarn.Game.Gallery;

/// <summary>A piece of the game's world to put things on: light, camera, ground with its lines, the land around it.</summary>
internal sealed class Stage
{
    /// <summary>
    /// Lifts the lines just above the ground at height 0, so that the two do not flicker through
    /// each other.
    /// </summary>
    private const float LineHeight = 0.01f;

    /// <summary>
    /// The three materials are shared by the things added with them, so changing one changes the
    /// look of them all.
    /// </summary>
    private readonly Material lit = new(Shader.Find("Mobile/Diffuse")!);
    private readonly Material flat = new(Shader.Find("Quarn/Floor")!);
    private readonly Material selfLit = new(Shader.Find("Unlit/Texture")!);

    public Stage(Vector2 halfSize)
    {
        HalfSize = halfSize;
        var around = new SceneObject("Surroundings").AddComponent<Surroundings>();
        around.AmbientAbove = around.AmbientBelow = new Color(0.93f, 0.93f, 0.93f);
        Light = new SceneObject("Light").AddComponent<Light>();
        Light.Color = new Color(0.115f, 0.115f, 0.115f);
        Light.ShadowColor = Palette.Shadow;
        Light.Transform.Forward = new Vector3(0.61f, -1, -0.51f);

        Add("Ground", new PlateMesh().AddFace(Octagon(0), 0, Palette.Ground, Vector3.UnitY).ToMesh("Ground"), flat, default);
        Add("Contour lines", ContourLines(), flat, default);
        AddLand();
    }

    public Vector2 HalfSize { get; }

    public Light Light { get; }

    /// <summary>The level's camera: it stands south of what it shows and looks down on it.</summary>
    public static Camera AddCamera(Vector3 target, float distance)
    {
        var camera = new SceneObject("Camera").AddComponent<Camera>();
        camera.IsMain = true;
        camera.FieldOfView = 40;
        camera.NearClip = 1;
        camera.FarClip = 200;
        camera.Background = Palette.Deep;
        Aim(camera, target, distance);
        return camera;
    }

    public static void Aim(Camera camera, Vector3 target, float distance)
    {
        // The camera stands 58 degrees above the target but looks down by 56, so the target
        // appears 2 degrees below the middle of the picture. A distance of 10 puts it about 8.5
        // above the target and 5.3 south of it.
        const float angle = 58 * MathF.PI / 180;
        camera.Transform.Position = target + new Vector3(0, MathF.Sin(angle), -MathF.Cos(angle)) * distance;
        camera.Transform.EulerAngles = new Vector3(56, 0, 0);
    }

    /// <summary>A thing that stands on the ground. Like everything from a bundle it shows no shadows.</summary>
    public MeshRenderer Add(Mesh mesh, Vector3 position, float turn = 0, float scale = 1)
    {
        var shown = Add(mesh.Name, mesh, lit, position);
        shown.ReceivesShadows = false;
        shown.Transform.EulerAngles = new Vector3(0, turn, 0);
        shown.Transform.LocalScale = new Vector3(scale);
        return shown;
    }

    /// <summary>Something that lies flat on the ground, cut by openings as the ground is.</summary>
    public MeshRenderer AddFlat(Mesh mesh, Vector3 position) => Add(mesh.Name, mesh, flat, position);

    /// <summary>Something that shines by itself.</summary>
    public MeshRenderer AddSelfLit(Mesh mesh, Vector3 position)
    {
        var shown = Add(mesh.Name, mesh, selfLit, position);
        shown.CastsShadows = false;
        return shown;
    }

    private static MeshRenderer Add(string name, Mesh mesh, Material material, Vector3 position)
    {
        var shown = new SceneObject(name).AddComponent<MeshRenderer>();
        shown.Mesh = mesh;
        shown.SharedMaterials = [material];
        shown.Transform.Position = position;
        return shown;
    }

    /// <summary>The ground's outline, counter-clockwise, or a wider one around it.</summary>
    private Vector2[] Octagon(float wider)
    {
        // The factor is 2 minus the root of 2. It lengthens the cut corners just enough for the
        // slanted sides to move out as far as the straight ones, which gives each terrace the same
        // width all around.
        float x = HalfSize.X + 3 + wider, y = HalfSize.Y + 3 + wider, cut = 4 + wider * 0.586f;
        // The corners come in the same order for any width, so inner and outer outlines match one
        // to one. AddInside needs them counter-clockwise and the shape convex.
        return [new(x - cut, -y), new(x, cut - y), new(x, y - cut), new(x - cut, y), new(cut - x, y), new(-x, y - cut), new(-x, cut - y), new(cut - x, -y)];
    }

    private void AddLand()
    {
        var plates = new PlateMesh();
        // One depth more than widths: the land ends with a wall, not with a terrace. Palette.Land
        // needs an entry for each width.
        float[] widths = [1.6f, 2.4f, 3.2f, 4.4f, 6], depths = [1.1f, 1.2f, 1.4f, 1.7f, 2.2f, 6];
        var inner = Octagon(0);
        var edge = Palette.GroundEdge;
        float height = 0, wider = 0;
        // Each round goes down a wall and then out over a terrace. The first wall drops from 0 to
        // -1.1 and the terrace there is 1.6 wide; the second drops from its rim to -2.3.
        for (int i = 0; i < depths.Length; i++)
        {
            plates.AddWall(inner, height - depths[i], height, edge, isInside: false);
            height -= depths[i];
            if (i == widths.Length)
                break;
            wider += widths[i];
            var outer = Octagon(wider);
            plates.AddRing(inner, outer, height, Palette.Land[i].Top);
            // The next wall hangs from this terrace, so it takes the terrace's edge colour.
            edge = Palette.Land[i].Edge;
            inner = outer;
        }

        Add("Land", plates.ToMesh("Land"), selfLit, default).CastsShadows = false;
    }

    /// <summary>Three soft lobes around the middle, each fifth line twice as wide.</summary>
    private Mesh ContourLines()
    {
        const int steps = 96;
        var ground = Octagon(0);
        var points = new List<Vector3>();
        var triangles = new List<int>();
        // 21 lines at radii from 1.8 to 37.8, whatever the ground's size; what lies outside the
        // ground is cut off piece by piece.
        for (int line = 1; line < 22; line++)
        {
            float radius = line * 1.8f, half = line % 5 == 0 ? 0.09f : 0.045f;
            for (int i = 0; i < steps; i++)
            {
                Vector2 a = At(i, radius - half), b = At(i + 1, radius - half), c = At(i + 1, radius + half), d = At(i, radius + half);
                AddInside(ground, [a, b, c, d], points, triangles);
            }
        }

        var mesh = new Mesh { Name = "Contour lines" };
        var colors = new Color32[points.Count];
        colors.AsSpan().Fill(Palette.ContourLine);
        mesh.Set(points.ToArray(), triangles.ToArray(), colors: colors);
        return mesh;

        static Vector2 At(int step, float radius)
        {
            float angle = step * 2 * MathF.PI / steps;
            var (sine, cosine) = MathF.SinCos(angle);
            // The radius varies by a tenth either way, three times a turn. The last term turns the
            // lobes a little further with each line outwards.
            return new Vector2(cosine, sine) * radius * (1 + 0.1f * MathF.Cos(3 * angle + 0.5f + radius * 0.02f));
        }
    }

    /// <summary>Adds the part of a piece that lies on the ground.</summary>
    private static void AddInside(Vector2[] ground, List<Vector2> piece, List<Vector3> points, List<int> triangles)
    {
        // Cuts the piece along one side of the ground after the other, each time keeping what lies
        // to the left. That is the inside only because the outline runs counter-clockwise. A piece
        // wholly outside ends up empty and adds nothing.
        for (int i = 0; i < ground.Length && piece.Count > 0; i++)
        {
            Vector2 corner = ground[i], along = ground[(i + 1) % ground.Length] - corner;
            var kept = new List<Vector2>();
            for (int j = 0; j < piece.Count; j++)
            {
                Vector2 from = piece[j], to = piece[(j + 1) % piece.Count];
                float a = Side(from), b = Side(to);
                if (a >= 0)
                    kept.Add(from);
                // The side of the piece crosses the line here, so a and b differ in sign and a - b
                // is not zero. With a = 3 and b = -1 the crossing lies at 3 / 4 of the way.
                if (a >= 0 != b >= 0)
                    kept.Add(Vector2.Lerp(from, to, a / (a - b)));
            }

            piece = kept;
            float Side(Vector2 point) => along.X * (point.Y - corner.Y) - along.Y * (point.X - corner.X);
        }

        int first = points.Count;
        foreach (var point in piece)
            points.Add(new Vector3(point.X, LineHeight, point.Y));
        // A fan from the first corner: a piece cut to five corners gives three triangles. They
        // keep the piece's own turning direction, and with it the side they face.
        for (int i = 2; i < piece.Count; i++)
            triangles.AddRange([first, first + i - 1, first + i]);
    }
}
