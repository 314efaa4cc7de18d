using System.Text.RegularExpressions;

namespace Quarn.Engine;

/// <summary>Where a control was drawn, in pixels from the upper left corner of the screen.</summary>
/// <param name="View">The part of the screen that its area or scrolling list shows.</param>
public readonly record struct GuiPlace(Rect Bounds, Rect View)
{
    /// <summary>The part that can be seen and pressed.</summary>
    public Rect Visible => GuiLayout.Common(Bounds, View);

    /// <summary>At least half of its height can be seen.</summary>
    public bool IsInView => Visible.Width > 0 && Visible.Height >= Bounds.Height / 2;
}

/// <summary>The buttons and fields of the last pass, for scripts and tests. Nothing is recorded before the first look-up.</summary>
internal static class GuiIndex
{
    private static readonly List<Control> Controls = [];
    private static bool isRecording;

    public static void BeginPass() => Controls.Clear();

    /// <param name="caption">Null for a text field.</param>
    public static void Add(GuiLayout layout, string? caption, Rect bounds)
    {
        if (isRecording)
            Controls.Add(new Control(caption, layout.IdName, new GuiPlace(bounds, layout.Clip)));
    }

    public static GuiPlace? FindButton(string name) =>
        Find(control => control.Caption != null && WithoutMarkup(control.Caption) == name) ?? Find(control => control.Caption != null && name.Equals(control.Id));

    public static GuiPlace? FindField(string id) => Find(control => control.Caption == null && id.Equals(control.Id));

    /// <summary>The first match that is in view, or else the first of all.</summary>
    private static GuiPlace? Find(Predicate<Control> isWanted)
    {
        isRecording = true;
        var found = Controls.FindAll(isWanted);
        return found.Count == 0 ? null : found.FirstOrDefault(control => control.Place.IsInView, found[0]).Place;
    }

    private static string WithoutMarkup(string caption) => caption.Contains('<') ? Regex.Replace(caption, "<[^<>]+>", "") : caption;

    [ResetsStatics]
    private static void ResetStatics()
    {
        Controls.Clear();
        isRecording = false;
    }

    private readonly record struct Control(string? Caption, object? Id, GuiPlace Place);
}
