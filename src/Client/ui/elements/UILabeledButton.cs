/*
 * Holds the parts of a button template; OnValidate fills an empty Button or Label with one found
 * on this object or below it, and keeps those already set.
 */
namespace UIModule;

public class UILabeledButton : UIBaseHierarchy
{
    [Stored] public Button Button = null!;
    [Stored] public Label Label = null!;
    [Stored] public CanvasGroup? canvasGroup = null;

    protected override void OnValidate()
    {
        base.OnValidate();
        Button = Button.OrNone() ?? SceneObject.GetComponentInChildren<Button>(includeInactive: true)!;
        Label = Label.OrNone() ?? SceneObject.GetComponentInChildren<Label>(includeInactive: true)!;
    }
}
