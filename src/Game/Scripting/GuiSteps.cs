using System.Numerics;

namespace Quarn.Game.Scripting;

/// <summary>
/// The steps that operate the developer GUI, such as the debug menu. Like those of <see cref="ScriptedPlayer"/> they go through the input queue, and
/// throw a <see cref="TimeoutException"/> for a control that never appears.
/// </summary>
internal sealed class GuiSteps(InputQueue input)
{
    private const float PatienceSeconds = 10;

    /// <param name="name">The button's caption without markup, or its id: a switch has the name of its argument.</param>
    public IEnumerable<Frame> Press(string name) => Click(() => Gui.FindButton(name), $"the button \"{name}\"");

    /// <summary>Replaces the text of a field. The field keeps the keyboard until the next click.</summary>
    public IEnumerable<Frame> Type(string field, string text)
    {
        foreach (Frame frame in Click(() => Gui.FindField(field), $"the field \"{field}\"").Concat(Strike(KeyCode.LeftControl, KeyCode.A)))
            yield return frame;
        foreach (Frame frame in Strike(KeyCode.Backspace))
            yield return frame;
        input.Text(text);

        // One frame takes the text, and the next shows what follows from it.
        yield return default;
        yield return default;
    }

    private IEnumerable<Frame> Click(Func<GuiPlace?> find, string what)
    {
        GuiPlace? place = null;
        foreach (Frame frame in ScriptedPlayer.WaitUntil(StandsInView, what, PatienceSeconds))
            yield return frame;
        PointAt(place!.Value.Visible);
        yield return default;
        input.Button(0, true);
        yield return default;
        input.Button(0, false);
        yield return default;

        bool StandsInView()
        {
            (GuiPlace? before, place) = (place, find());
            if (place is { IsInView: false } hidden)
                ScrollTowards(hidden);
            return place is { IsInView: true } && place == before;
        }
    }

    private void ScrollTowards(GuiPlace place)
    {
        PointAt(place.View);
        input.Wheel(MathF.Sign(place.View.Center.Y - place.Bounds.Center.Y));
    }

    /// <summary>The GUI counts y downwards, the devices upwards.</summary>
    private void PointAt(Rect area) => input.Pointer(new Vector2(area.Center.X, Screen.Height - 1 - area.Center.Y));

    private IEnumerable<Frame> Strike(params KeyCode[] keys)
    {
        Array.ForEach(keys, key => input.Key(key, true));
        yield return default;
        Array.ForEach(keys, key => input.Key(key, false));
        yield return default;
    }
}
