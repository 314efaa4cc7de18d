using System.Numerics;
using SkiaSharp;

namespace Quarn.Engine.Tests.Rendering;

public class PictureTests
{
    [Fact]
    public void First()
    {
        using var host = new DrawnHost();
        var mesh = new Mesh();
        mesh.Set([new(-1, 0, -1), new(-1, 0, 1), new(1, 0, 1), new(1, 0, -1)], [0, 1, 2, 0, 2, 3]);
        var thing = new SceneObject("Thing").AddComponent<MeshRenderer>();
        thing.Mesh = mesh;
        thing.SharedMaterials = [new Material(Shader.Find("Mobile/Diffuse")!) { Color = new Color(1, 0.5f, 0.25f) }];
        thing.Transform.Position = new Vector3(1, 0, 2);
        using var picture = host.Draw();
        using var f = File.Create("/tmp/a.png"); picture.Encode(f, SKEncodedImageFormat.Png, 100);
    }
}
