using System.Numerics;
using ObjectsInteractionsModule;
using static Quarn.Game.Scripting.Running;

namespace Quarn.Game.Scripting;

/// <summary>The element type of a script's steps: each one that is yielded lets one frame pass.</summary>
internal readonly record struct Frame;

/// <summary>
/// Plays as a person does: looks at the game, and acts through the input queue only. A step that cannot be done throws a
/// <see cref="TimeoutException"/> after a while.
/// </summary>
internal sealed class ScriptedPlayer(InputQueue input)
{
    private const float PatienceSeconds = 30;

    /// <summary>Near enough to a place to let go of the stick.</summary>
    private const float Arrived = 0.15f;

    /// <summary>Inside this distance the stick is eased off.</summary>
    private const float Braking = 0.4f;

    /// <summary>A thing that the pit has chased for so long will not fall.</summary>
    private const float ChaseSeconds = 15;

    private readonly List<ResourceItem> things = [];

    public static IEnumerable<Frame> Wait(float seconds)
    {
        double end = Time.UnscaledElapsed + seconds;
        while (Time.UnscaledElapsed < end)
            yield return default;
    }

    /// <summary>Breaks a step off after so many seconds.</summary>
    public static IEnumerable<Frame> For(float seconds, IEnumerable<Frame> step) => step.Zip(Wait(seconds), (frame, _) => frame);

    public static IEnumerable<Frame> WaitUntil(Func<bool> condition, string what, float patienceSeconds = PatienceSeconds)
    {
        double end = Time.UnscaledElapsed + patienceSeconds;
        while (!condition())
        {
            if (Time.UnscaledElapsed > end)
                throw new TimeoutException($"Waited in vain for {what}.");
            yield return default;
        }
    }

    /// <summary>Waits until a UI element, named by its path or its name, stands still with nothing over it.</summary>
    public static IEnumerable<Frame> WaitFor(string element, float patienceSeconds = PatienceSeconds)
    {
        Vector2? place = null;
        return WaitUntil(StandsStill, $"\"{element}\"", patienceSeconds);

        bool StandsStill()
        {
            (Vector2? before, place) = (place, FreePlaceOf(element));
            return place != null && place == before;
        }
    }

    public IEnumerable<Frame> Click(string element)
    {
        foreach (Frame frame in WaitFor(element))
            yield return frame;
        input.Pointer(FreePlaceOf(element)!.Value);
        input.Button(0, true);
        yield return default;
        input.Button(0, false);
        yield return default;
    }

    public IEnumerable<Frame> Hold(KeyCode[] keys, float seconds) =>
        During(Wait(seconds), down => Array.ForEach(keys, key => input.Key(key, down)));

    /// <summary>Presses the mouse at one pixel and holds it at another.</summary>
    public IEnumerable<Frame> Drag(Vector2 from, Vector2 to, float seconds)
    {
        input.Pointer(from);
        input.Button(0, true);
        yield return default;
        input.Pointer(to);
        foreach (Frame frame in Wait(seconds))
            yield return frame;
        input.Button(0, false);
    }

    public IEnumerable<Frame> Tilt(Vector2 stick, float seconds) => During(Wait(seconds), down => input.Stick(down ? stick : default));

    /// <summary>Steers the pit to a place on the floor, given as the world's x and z.</summary>
    public IEnumerable<Frame> SteerTo(Vector2 place)
    {
        PlayerQuarn pit = Pit;
        return Steering(WaitUntil(() => Approach(pit, place), $"the pit to get to {place}"));
    }

    /// <summary>Steers the pit below so many things that fit, the nearest first, and each time waits until it sinks.</summary>
    public IEnumerable<Frame> Swallow(int count)
    {
        PlayerQuarn pit = Pit;
        for (int i = 0; i < count; i++)
        {
            ResourceItem thing = NearestThing(pit) ?? throw new InvalidOperationException("Nothing is left that fits into the pit.");
            foreach (Frame frame in Steering(WaitUntil(() => Chase(pit, thing), $"{thing.Name} to fall", ChaseSeconds)))
                yield return frame;
        }
    }

    /// <summary>Plays the level until its result opens.</summary>
    public IEnumerable<Frame> Play(Tactic tactic) => Steering(new BattlePlayer(input, tactic).Play());

    private static bool Lies(ResourceItem thing) => thing.SceneObject.ActiveInHierarchy && thing.Transform.Position.Y > 0;

    private static Vector2? FreePlaceOf(string element)
    {
        if (Scenes.Find(element)?.Transform is not RectTransform node)
            return null;
        Vector2 place = node.PixelRect.Center;
        bool isOnScreen = new Rect(0, 0, Screen.Width, Screen.Height).Contains(place);
        return isOnScreen && Canvas.ElementAt(place)?.Transform.IsChildOf(node) == true ? place : null;
    }

    private static IEnumerable<Frame> During(IEnumerable<Frame> frames, Action<bool> press)
    {
        press(true);
        try
        {
            foreach (Frame frame in frames)
                yield return frame;
        }
        finally
        {
            press(false);
        }
    }

    private IEnumerable<Frame> Steering(IEnumerable<Frame> frames) => During(frames, _ => input.Stick(default));

    private ResourceItem? NearestThing(PlayerQuarn pit)
    {
        Scenes.FindAll(things);
        return things
            .Where(thing => Lies(thing) && thing.Controller is { IsActive: true, IsGatherable: true })
            .MinBy(thing => Vector2.DistanceSquared(OnFloor(thing), OnFloor(pit)));
    }

    private bool Chase(PlayerQuarn pit, ResourceItem thing)
    {
        Approach(pit, OnFloor(thing));
        return !Lies(thing);
    }

    /// <summary>Tilts the stick towards a place, and returns whether the pit is there.</summary>
    private bool Approach(PlayerQuarn pit, Vector2 place)
    {
        Vector2 way = place - OnFloor(pit);
        float distance = way.Length();
        input.Stick(way / MathF.Max(distance, Braking));
        return distance < Arrived;
    }
}
