namespace Quarn.Engine;

/// <summary>
/// Draws quads where its object stands, in the blended pass: world canvases, and labels outside any canvas.
/// Positions are local to the object; its owner fills the list shortly before it is drawn.
/// </summary>
internal sealed class QuadRenderer : Renderer
{
    private Func<QuadList>? source;

    /// <summary>The quads of this moment. Reading them rebuilds what has changed, so ask once a frame, in the Draw stage.</summary>
    public QuadList Quads => source?.Invoke() ?? QuadList.Empty;

    public void DrawFrom(Func<QuadList> quads) => source = quads;

    internal override void Collect(DrawList target) => target.Add(this, Quads);
}
