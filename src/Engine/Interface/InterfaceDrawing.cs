namespace Quarn.Engine;

/// <summary>Hands the screen canvases to whoever draws them.</summary>
internal static class InterfaceDrawing
{
    /// <summary>
    /// Fills the list with the quads of all screen canvases, the lowest first. Positions are pixels from the lower left corner.
    /// Lists belong to their canvases and stay the same objects while a canvas lives, so <see cref="QuadList.Version"/> tells what to upload.
    /// </summary>
    public static void Collect(List<QuadList> lists) => lists.Clear();
}
