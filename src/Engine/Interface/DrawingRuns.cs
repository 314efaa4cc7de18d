using System.Runtime.InteropServices;

namespace Quarn.Engine;

/// <summary>
/// Batches graphics: orders them so that those of equal texture and material follow each other and share a draw call. A graphic moves to an earlier
/// run only past graphics that it does not overlap, so the picture stays the same. A screen of buttons needs one call for all shapes and one for all
/// texts, where each call costs as much as hundreds of quads.
/// </summary>
internal sealed class DrawingRuns
{
    /// <summary>The limit of overlap tests for one graphic. What lies farther back is not worth the search.</summary>
    private const int MostComparisons = 200;

    private readonly List<Run> runs = [];
    private readonly List<Entry> entries = [];
    private int firstOpen;

    public void Clear()
    {
        runs.Clear();
        entries.Clear();
        firstOpen = 0;
    }

    /// <summary>Closes all runs: no later graphic is moved before this point.</summary>
    public void Close() => firstOpen = runs.Count;

    /// <param name="area">What the quads cover at most.</param>
    public void Add(int graphic, QuadList quads, Rect area)
    {
        if (quads.Batches.IsEmpty)
            return;
        int joined = quads.Batches.Length == 1 ? FindRun(quads.Batches[0], area) : -1;
        if (joined < 0)
        {
            QuadBatch key = quads.Batches.Length == 1 ? quads.Batches[0] : default;
            runs.Add(new Run(key.Texture, key.Material, entries.Count, entries.Count));
        }
        else
        {
            ref Run run = ref CollectionsMarshal.AsSpan(runs)[joined];
            CollectionsMarshal.AsSpan(entries)[run.Last].Next = entries.Count;
            run.Last = entries.Count;
        }

        entries.Add(new Entry { Graphic = graphic, Area = area, Next = -1 });
    }

    /// <summary>Fills the list with the graphics in the order in which they are to be drawn.</summary>
    public void Read(List<int> graphics)
    {
        graphics.Clear();
        foreach (ref readonly Run run in CollectionsMarshal.AsSpan(runs))
        {
            for (int i = run.First; i >= 0; i = entries[i].Next)
                graphics.Add(entries[i].Graphic);
        }
    }

    private static bool Touch(Rect a, Rect b) => a.X < b.Right && b.X < a.Right && a.Y < b.Top && b.Y < a.Top;

    private int FindRun(in QuadBatch key, Rect area)
    {
        int comparisons = 0;
        for (int i = runs.Count - 1; i >= firstOpen; i--)
        {
            Run run = runs[i];
            if (run.Texture == key.Texture && run.Material == key.Material)
                return i;
            for (int other = run.First; other >= 0; other = entries[other].Next)
            {
                if (++comparisons > MostComparisons || Touch(entries[other].Area, area))
                    return -1;
            }
        }

        return -1;
    }

    private record struct Run(Texture? Texture, Material? Material, int First, int Last);

    private struct Entry
    {
        public int Graphic;
        public Rect Area;
        public int Next;
    }
}
