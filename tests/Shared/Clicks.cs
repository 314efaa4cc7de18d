using System.Numerics;
using Quarn.Engine;

namespace Quarn.Tests;

/// <summary>Works the interface as a player does: through the input queue, and only where nothing lies over the element.</summary>
internal static class Clicks
{
    /// <summary>Clicks the middle of an element, named by its path or its name alone, and lets two frames pass.</summary>
    public static void Click(this HeadlessHost host, string path)
    {
        Vector2 place = Reachable(path);
        host.Input.Pointer(place);
        host.Input.Button(0, true);
        host.Step();
        host.Input.Button(0, false);
        host.Step();
    }

    /// <summary>Gives what is on its way in half a second to arrive, as a player's eye does, and clicks then.</summary>
    public static void ClickWhenStill(this HeadlessHost host, string path)
    {
        host.Step(30);
        host.Click(path);
    }

    /// <summary>Presses the middle of an element, moves on by so many pixels in five frames, and lets go.</summary>
    public static void Drag(this HeadlessHost host, string path, Vector2 way)
    {
        Vector2 place = Reachable(path);
        host.Input.Pointer(place);
        host.Input.Button(0, true);
        host.Step();
        for (int step = 1; step <= 5; step++)
        {
            host.Input.Pointer(place + way * step / 5);
            host.Step();
        }

        host.Input.Button(0, false);
        host.Step();
    }

    /// <summary>The pixel in the middle of an element. Throws with the reason if a player could not press it there.</summary>
    public static Vector2 Reachable(string path)
    {
        SceneObject element = Scenes.Find(path) ?? throw new InvalidOperationException($"There is no active \"{path}\".");
        if (element.Transform is not RectTransform node)
            throw new InvalidOperationException($"\"{path}\" is no element of the interface.");
        Vector2 place = node.PixelRect.Center;
        if (!new Rect(0, 0, Screen.Width, Screen.Height).Contains(place))
            throw new InvalidOperationException($"\"{path}\" lies outside the screen, at {place}.");
        SceneObject? topmost = Canvas.ElementAt(place);
        if (topmost == null)
            throw new InvalidOperationException($"\"{path}\" takes no pointer, and neither does anything else at {place}.");
        if (!topmost.Transform.IsChildOf(node))
            throw new InvalidOperationException($"\"{PathOf(topmost)}\" lies over \"{path}\" at {place}.");
        return place;
    }

    private static string PathOf(SceneObject element) =>
        element.Transform.Parent is { } parent ? $"{PathOf(parent.SceneObject)}/{element.Name}" : element.Name;
}
