/*
 * Builds one canvas in a headless host and measures a pointer lookup, a frame in which nothing
 * changes and a frame in which one element is scaled. Start must run first, as the benchmarks use
 * the host and the element it stores. Both frame benchmarks collect into the same list, so its
 * storage can be used again from call to call.
 */
using System.Numerics;
using BenchmarkDotNet.Attributes;
using Quarn.Engine;

namespace Quarn.Benchmarks.Interface;

/// <summary>A canvas of 500 elements in panels of ten, half of which take the pointer.</summary>
[MemoryDiagnoser]
public class InterfaceBenchmarks
{
    private readonly List<QuadList> lists = [];
    private HeadlessHost host = null!;
    private RectTransform moving = null!;
    private Vector2 place;

    [GlobalSetup]
    public void Start()
    {
        host = new HeadlessHost(new HostOptions { GameAssemblies = [] });
        SceneObject canvas = SceneObject.Create<RectTransform>("Canvas");
        canvas.AddComponent<Canvas>();
        canvas.AddComponent<CanvasScaler>();
        for (int i = 0; i < 50; i++)
        {
            // Five columns and ten rows, with a gap of 10 between neighbours: panel 7 is in column
            // 2 and row 1, so at x 400 and y 180.
            RectTransform panel = Add(canvas.Transform, new Rect(i % 5 * 200, i / 5 * 180, 190, 170), takesPointer: false);
            panel.SceneObject.AddComponent<HorizontalLayout>();
            // With its panel this makes ten elements, 500 in all. Five of the nine take the
            // pointer, which is 250 of the 500. The field ends up holding the very last element.
            for (int j = 0; j < 9; j++)
                moving = Add(panel, new Rect(0, 0, 20, 20), takesPointer: j < 5);
        }

        host.Step(10);
    }

    [GlobalCleanup]
    public void End() => host.Dispose();

    /// <summary>Between two panels, so that every element is looked at.</summary>
    [Benchmark]
    public object? HitTest()
    {
        // The point flips between x 131 and 130, so no two calls in a row ask for the same place.
        place = new Vector2(place.X == 131 ? 130 : 131, 5);
        return Canvas.ElementAt(place);
    }

    [Benchmark]
    public int SettledFrame()
    {
        host.Step();
        InterfaceDrawing.Collect(lists);
        return lists.Count;
    }

    [Benchmark]
    public int FrameInWhichOneElementMoves()
    {
        // Subtracting from 2.5 alternates between two scales, such as 1 and 1.5, so the element
        // really changes in each measured frame.
        moving.LocalScale = new Vector3(2.5f - moving.LocalScale.X);
        host.Step();
        InterfaceDrawing.Collect(lists);
        return lists[0].Vertices.Length;
    }

    private static RectTransform Add(Transform parent, Rect place, bool takesPointer)
    {
        var node = (RectTransform)SceneObject.Create<RectTransform>("Element", parent).Transform;
        (node.AnchorMin, node.AnchorMax, node.Pivot) = (Vector2.Zero, Vector2.Zero, Vector2.Zero);
        (node.AnchoredPosition, node.SizeDelta) = (new Vector2(place.X, place.Y), place.Size);
        node.SceneObject.AddComponent<Image>().TakesPointer = takesPointer;
        return node;
    }
}
