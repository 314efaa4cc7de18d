namespace UIModule;

/// <summary>Stands on the root of an interface template and holds references into it.</summary>
public abstract class UIBaseHierarchy : Component
{
    [Stored] public SceneObject? Object = null;
    [Stored] public RectTransform? Rect = null;

    public void SetActive(bool value) => Object.OrNone()?.SetActive(value);

    protected override void OnValidate()
    {
        Object = Object.OrNone() ?? SceneObject;
        Rect = Rect.OrNone() ?? Transform as RectTransform;
    }
}
