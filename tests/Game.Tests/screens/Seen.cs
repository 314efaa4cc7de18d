namespace Quarn.Game.Tests.Screens;

/// <summary>What a player sees of the interface.</summary>
internal static class Seen
{
    /// <summary>The names of the HUD's widgets, in the order of the alphabet.</summary>
    public static string Widgets => string.Join(' ', Hud().Select(widget => widget.Name).Order());

    public static T Part<T>(string path) where T : class =>
        Scenes.Find(path)?.GetComponent<T>() ?? throw new InvalidOperationException($"No {typeof(T).Name} is seen at \"{path}\".");

    public static string Text(string path) => Part<Label>(path).Text;

    public static IEnumerable<RectTransform> Hud() => Children("MainUI/MiddleWidget");

    public static IEnumerable<RectTransform> Children(string path)
    {
        var parent = Part<RectTransform>(path);
        return Enumerable.Range(0, parent.ChildCount).Select(i => (RectTransform)parent.GetChild(i)).Where(child => child.SceneObject.ActiveSelf);
    }
}
