using System.Numerics;

namespace Quarn.Gallery;

/// <summary>A piece of the game's world to put things on: light, camera, ground with its lines, the land around it.</summary>
internal sealed class Stage
{
    private const float LineHeight = 0.01f;

    private readonly Material lit = new(Shader.Find("Mobile/Diffuse")!);
    private readonly Material flat = new(Shader.Find("Quarn/Floor")!);
    private readonly Material selfLit = new(Shader.Find("Unlit/Texture")!);

    public Stage(Vector2 halfSize)
    {
        HalfSize = halfSize;
        Light = AddLight();

        var level = new Rect(-halfSize.X, -halfSize.Y, halfSize.X * 2, halfSize.Y * 2);
        AddFlat(GroundShapes.Ground(level), default);
        AddFlat(GroundShapes.ContourLines(level, default, LineHeight), default);
        AddSelfLit(GroundShapes.Land(level), default);
    }

    public Vector2 HalfSize { get; }

    public Light Light { get; }

    public static Light AddLight()
    {
        var around = new SceneObject("SceneLighting").AddComponent<SceneLighting>();
        around.AmbientAbove = around.AmbientBelow = new Color(0.93f, 0.93f, 0.93f);
        var light = new SceneObject("Light").AddComponent<Light>();
        light.Color = new Color(0.115f, 0.115f, 0.115f);
        light.ShadowColor = Palette.Shadow;
        light.Transform.Forward = new Vector3(0.61f, -1, -0.51f);
        return light;
    }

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
        const float angle = 58 * MathF.PI / 180;
        camera.Transform.Position = target + new Vector3(0, MathF.Sin(angle), -MathF.Cos(angle)) * distance;
        camera.Transform.EulerAngles = new Vector3(56, 0, 0);
    }

    /// <summary>Adds a mesh that stands on the ground. Like everything from a bundle it shows no shadows.</summary>
    public MeshRenderer Add(Mesh mesh, Vector3 position, float turn = 0, float scale = 1)
    {
        var shown = Add(mesh.Name, mesh, lit, position);
        shown.ReceivesShadows = false;
        shown.Transform.EulerAngles = new Vector3(0, turn, 0);
        shown.Transform.LocalScale = new Vector3(scale);
        return shown;
    }

    /// <summary>Adds a flat mesh on the ground, cut by openings as the ground is.</summary>
    public MeshRenderer AddFlat(Mesh mesh, Vector3 position) => Add(mesh.Name, mesh, flat, position);

    /// <summary>Adds an unlit mesh.</summary>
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
}
