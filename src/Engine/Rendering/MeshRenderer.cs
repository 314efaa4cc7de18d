namespace Quarn.Engine;

[Placeholder("drawing")]
public sealed class MeshRenderer : Renderer
{
    public Mesh? Mesh { get; set; }
}
