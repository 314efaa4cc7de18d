/*
 * Draws the tree through the Overlay callback of the debug menu's window. Enabling the component
 * puts Render there and disabling it clears the callback, so Toggle opens and closes the inspector
 * just by switching its object's activity. Each pass reads the hierarchy afresh, going from the
 * scenes to their roots and on through unfolded objects, while folds, selection and scroll
 * position are kept between passes. Render sets the styles first, because the drawing methods
 * below it rely on them.
 */
using System.Numerics;

namespace ObrelEngine.Utils;

/// <summary>
/// A read-only inspector: the loaded scenes and the persistent objects as a collapsible tree. The selected object shows its position and
/// components. The debug menu's window draws it while the menu is closed.
/// </summary>
public sealed class RuntimeHierarchyController : Component
{
    /// <summary>The built-in template. Its root is inactive, since <see cref="Toggle"/> flips it.</summary>
    public const string TemplateName = "RuntimeHierarchy";

    private const float InactiveAlpha = 0.4f;

    /// <summary>
    /// The two sets hold opposite exceptions: objects start folded and scenes start unfolded, so
    /// both begin empty.
    /// </summary>
    private readonly HashSet<int> unfoldedObjects_ = [];
    private readonly HashSet<string> foldedScenes_ = [];
    /// <summary>
    /// Refilled for each scene. The loop over it survives the recursion because RenderObject
    /// reaches children through their transforms and leaves this list alone.
    /// </summary>
    private readonly List<SceneObject> roots_ = [];
    private readonly List<Component> components_ = [];
    private DebugMethodCallerRuntimeWindow? window_;
    private SceneObject? chosen_;
    private DebugStyles styles_ = null!;
    private GuiStyle inactive_ = null!;
    private GuiStyle detail_ = null!;
    private Vector2 scroll_;

    [DebugMethod]
    public static void Toggle()
    {
        // Inactive ones count too: a closed inspector is inactive, and missing it would create a
        // second one.
        var inspector = Scenes.FindFirst<RuntimeHierarchyController>(includeInactive: true);
        if (inspector is null)
        {
            if (Resources.Load<RuntimeHierarchyController>(TemplateName) is not { } template)
                return;
            inspector = Instantiate(template);
            Scenes.Keep(inspector.SceneObject);
        }

        inspector.SceneObject.SetActive(!inspector.SceneObject.ActiveSelf);
    }

    protected override void OnEnable()
    {
        window_ = Scenes.FindFirst<DebugMethodCallerRuntimeWindow>();
        // The window calls this only once its menu has been opened, as its styles exist from then
        // on.
        window_.OrNone()?.Overlay = Render;
    }

    protected override void OnDisable() => window_.OrNone()?.Overlay = null;

    private static void Flip<T>(HashSet<T> set, T item)
    {
        if (!set.Remove(item))
            set.Add(item);
    }

    private void Render(DebugStyles styles)
    {
        UseStyles(styles);
        using var list = styles_.Scroll(ref scroll_);
        foreach (var scene in Scenes.All)
            RenderScene(scene);

        // The inspector is kept, so its own scene is that of all kept objects.
        RenderScene(SceneObject.Scene);
    }

    private void UseStyles(DebugStyles styles)
    {
        if (styles == styles_)
            return;
        styles_ = styles;
        inactive_ = new GuiStyle(styles.button) { TextColor = styles.button.TextColor with { A = InactiveAlpha }, Background = styles.label.Background };
        detail_ = new GuiStyle(Gui.LabelStyle) { FontSize = styles.label.FontSize };
    }

    private void RenderScene(Scene scene)
    {
        using var id = Gui.Id(scene);
        var isUnfolded = !foldedScenes_.Contains(scene.Name);
        using (Gui.Row())
        {
            if (FoldButton(isUnfolded))
                Flip(foldedScenes_, scene.Name);
            Gui.Label($"<b>{scene.Name}</b>", detail_);
        }

        if (!isUnfolded)
            return;
        scene.GetRoots(roots_);
        foreach (var root in roots_)
            RenderObject(root, depth: 1);
    }

    private void RenderObject(SceneObject node, int depth)
    {
        using var id = Gui.Id(node);
        var transform = node.Transform;
        var isUnfolded = unfoldedObjects_.Contains(node.InstanceId);
        // With a Square of 40, depth 1 indents by 20 and depth 3 by 60. An object without children
        // starts at nameIndent, so that names at one depth line up.
        var indent = depth * styles_.Square / 2;
        var nameIndent = indent + styles_.Square + Gui.Gap;
        using (Gui.Row())
        {
            Gui.Space(transform.ChildCount > 0 ? indent : nameIndent);
            if (transform.ChildCount > 0 && FoldButton(isUnfolded))
                Flip(unfoldedObjects_, node.InstanceId);
            if (Gui.Button(node.Name, node == chosen_ ? styles_.buttonBold : node.ActiveInHierarchy ? styles_.button : inactive_))
                chosen_ = node == chosen_ ? null : node;
        }

        if (node == chosen_)
            RenderDetails(node, nameIndent);
        // isUnfolded was read before the fold button, so a press shows its effect from the next
        // pass on.
        for (var i = 0; isUnfolded && i < transform.ChildCount; i++)
            RenderObject(transform.GetChild(i).SceneObject, depth + 1);
    }

    private bool FoldButton(bool isUnfolded) => Gui.Button(isUnfolded ? "–" : "+", styles_.toggle);

    private void RenderDetails(SceneObject node, float indent)
    {
        var position = node.Transform.Position;
        node.GetComponents(components_);
        // The query runs only in string.Join, so components_ must not be refilled before that. A
        // coordinate of 1.256 shows as 1.26, and 2 as 2.
        var lines = components_.Select(component => component.GetType().Name)
            .Prepend(FormattableString.Invariant($"position {position.X:0.##}; {position.Y:0.##}; {position.Z:0.##}"));
        using var row = Gui.Row();
        Gui.Space(indent);
        Gui.Label(string.Join('\n', lines), detail_);
    }
}
