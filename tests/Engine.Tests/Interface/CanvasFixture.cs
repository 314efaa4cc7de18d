/*
 * Gives interface tests a running host, a scaled screen canvas as Root, and helpers for building
 * elements and comparing places. The constructor starts the host before it creates any scene
 * object, and xUnit calls Dispose after each test, so each test has its own host. Derived classes
 * place elements in reference units, while pointer positions are in pixels.
 */
using System.Numerics;

namespace Quarn.Engine.Tests.Interface;

/// <summary>A host with one screen canvas, laid out for 1080 x 1920.</summary>
public abstract class CanvasFixture : IDisposable
{
    protected CanvasFixture()
    {
        Host = TestHost.Start();
        SceneObject canvas = SceneObject.Create<RectTransform>("Canvas");
        canvas.AddComponent<Canvas>();
        canvas.AddComponent<CanvasScaler>();
        Root = (RectTransform)canvas.Transform;
    }

    public HeadlessHost Host { get; }

    protected RectTransform Root { get; }

    public void Dispose() => Host.Dispose();

    /// <param name="place">Lower left corner and size in reference units, from the lower left corner of the parent.</param>
    protected static RectTransform Element(string name, RectTransform parent, Rect place)
    {
        // With both anchors and the pivot at zero, the anchored position is the lower left corner
        // and the size delta is the size itself.
        var node = (RectTransform)SceneObject.Create<RectTransform>(name, parent).Transform;
        (node.AnchorMin, node.AnchorMax, node.Pivot) = (Vector2.Zero, Vector2.Zero, Vector2.Zero);
        (node.AnchoredPosition, node.SizeDelta) = (new Vector2(place.X, place.Y), place.Size);
        return node;
    }

    protected static RectTransform Blocker(string name, RectTransform parent, Rect place)
    {
        RectTransform node = Element(name, parent, place);
        // Invisible, yet it takes the pointer from what lies beneath.
        node.SceneObject.AddComponent<Image>(image => (image.TakesPointer, image.Color) = (true, Color.Clear));
        return node;
    }

    protected static Button Button(string name, RectTransform parent, Rect place) => Element(name, parent, place).SceneObject.AddComponent<Button>();

    protected static void Near(Vector2 expected, Vector2 actual) =>
        Assert.True(Vector2.Distance(expected, actual) < 0.01f, $"expected {expected}, found {actual}");

    protected static void Near(Rect expected, Rect actual)
    {
        Near(new Vector2(expected.X, expected.Y), new Vector2(actual.X, actual.Y));
        Near(expected.Size, actual.Size);
    }
}
