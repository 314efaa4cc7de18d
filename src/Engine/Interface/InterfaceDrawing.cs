namespace Quarn.Engine;

/// <summary>The screen canvases in drawing order, for the renderer and for hit tests, which go through them in reverse.</summary>
internal static class InterfaceDrawing
{
    private static readonly List<Canvas> Sorted = [];
    private static int version = -1;

    /// <summary>The lowest first.</summary>
    public static List<Canvas> Canvases
    {
        get
        {
            if (version != InterfaceLayout.StructureVersion)
                Sort();
            return Sorted;
        }
    }

    /// <summary>
    /// Fills the list with the quads of all screen canvases, the lowest first. Positions are pixels from the lower left corner.
    /// Lists belong to their canvases and stay the same objects while a canvas lives.
    /// </summary>
    public static void Collect(List<QuadList> lists)
    {
        lists.Clear();
        foreach (Canvas canvas in Canvases)
            lists.Add(canvas.Contents.Quads);
    }

    private static void Sort()
    {
        Sorted.Clear();

        // They come by age, which decides between equals.
        foreach (Canvas canvas in ComponentList<Canvas>.Running)
        {
            if (!canvas.IsScreenLayer)
                continue;
            int place = Sorted.Count;
            while (place > 0 && Sorted[place - 1].SortingOrder > canvas.SortingOrder)
                place--;
            Sorted.Insert(place, canvas);
        }

        version = InterfaceLayout.StructureVersion;
    }

    [ResetsStatics]
    private static void ResetStatics()
    {
        Sorted.Clear();
        version = -1;
    }
}
