/*
 * Times text in the interface: labels that all change in each frame, single glyphs drawn for the
 * first time, and the bytes allocated once nothing changes. The labels, the two sets of texts and
 * the quad lists are made once and used by all the frames. The settled count has to come last,
 * after the timed frames have filled those lists.
 */
using System.Diagnostics;
using System.Globalization;
using System.Numerics;

namespace Quarn.Benchmarks.Text;

/// <summary>Measures what happens once for each character or once a frame, so each run counts by itself.</summary>
internal static class TextMeasurement
{
    private const int LabelCount = 100;
    private const int FrameCount = 2000;

    public static int Run(string[] _)
    {
        using var host = new HeadlessHost(new HostOptions { GameAssemblies = [typeof(TextMeasurement).Assembly] });
        var labels = AddLabels();
        var lists = new List<QuadList>();
        // Made in advance, so that formatting is not timed. The sets differ for each label, such
        // as "1,234" and "1,235", and as FrameCount is even, a new run also begins with a change.
        string[][] texts = [Texts(0), Texts(1)];

        // Fills the caches and lets the compiler finish.
        TimeFrames(labels, texts, lists);
        TimeFrames(labels, texts, lists);
        Print("100 labels that change in every frame", TimeFrames(labels, texts, lists));
        Print("one new glyph", TimeGlyphs());

        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < FrameCount; i++)
            InterfaceDrawing.Collect(lists);
        Console.WriteLine($"{"settled labels",-40} {GC.GetAllocatedBytesForCurrentThread() - before,8} bytes in {FrameCount} frames");
        return 0;
    }

    private static List<Label> AddLabels()
    {
        var canvas = SceneObject.Create<RectTransform>("Canvas");
        canvas.AddComponent<Canvas>();
        canvas.AddComponent<CanvasScaler>();
        var labels = new List<Label>();
        for (int i = 0; i < LabelCount; i++)
        {
            var node = (RectTransform)SceneObject.Create<RectTransform>("Label", canvas.Transform).Transform;
            // A grid of 10 by 10 from -450 to 450; label 37 lies at 250, -150.
            node.AnchoredPosition = new Vector2(i % 10 * 100 - 450, i / 10 * 100 - 450);
            labels.Add(node.SceneObject.AddComponent<Label>());
        }

        return labels;
    }

    /// <summary>
    /// The invariant culture gives the same commas on any machine, up to "122,166" for the last
    /// label of turn 0.
    /// </summary>
    private static string[] Texts(int turn) =>
        [.. Enumerable.Range(0, LabelCount).Select(i => (i * 1234 + turn).ToString("N0", CultureInfo.InvariantCulture))];

    private static List<double> TimeFrames(List<Label> labels, string[][] texts, List<QuadList> lists)
    {
        var times = new List<double>(FrameCount);
        for (int frame = 0; frame < FrameCount; frame++)
        {
            long start = Stopwatch.GetTimestamp();
            for (int i = 0; i < labels.Count; i++)
                labels[i].Text = texts[frame % 2][i];
            InterfaceDrawing.Collect(lists);
            times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }

        return times;
    }

    /// <summary>Each weight has pictures of its own, so none of these has been drawn.</summary>
    private static List<double> TimeGlyphs()
    {
        var times = new List<double>();
        foreach (string weight in new[] { "Thin", "Light", "Regular", "Bold" })
        {
            var face = Resources.Load<Font>("Fonts/Roboto-" + weight)!.Face;
            GlyphAtlas.Draw(face.Find('0')); // opens the file
            // Both ends are Cyrillic, though the first looks like a Latin A: 64 letters from
            // U+0410 to U+044F, so 256 times over the four weights.
            for (int character = 'А'; character <= 'я'; character++)
            {
                long start = Stopwatch.GetTimestamp();
                GlyphAtlas.Draw(face.Find(character));
                // Read within the timed span, so that the getter's work counts towards the glyph.
                _ = GlyphAtlas.Texture;
                times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            }
        }

        return times;
    }

    /// <summary>
    /// Sorts the caller's list in place and needs at least one time. With 256 times the median is
    /// at index 128 and the other value at 253; with 2,000 they are at 1,000 and 1,980.
    /// </summary>
    private static void Print(string what, List<double> times)
    {
        times.Sort();
        Console.WriteLine($"{what,-40} median {times[times.Count / 2]:F3} ms, 99 % below {times[times.Count * 99 / 100]:F3} ms");
    }
}
