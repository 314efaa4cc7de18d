namespace UIModule;

/// <summary>Stands on the root of an interface template and holds references into it.</summary>
public abstract class UIBaseHierarchy : Component
{
    [Stored] public SceneObject? Object = null;
    [Stored] public RectTransform? Rect = null;

    public void SetActive(bool value) => Object.OrNone()?.SetActive(value);

    /// <summary>Here and below, inactive ones included, in the template's order.</summary>
    public List<T> FindAllBelow<T>() where T : class
    {
        var found = new List<T>();
        SceneObject.GetComponentsInChildren(found, includeInactive: true);
        return found;
    }

    protected override void OnValidate()
    {
        Object = Object.OrNone() ?? SceneObject;
        Rect = Rect.OrNone() ?? Transform as RectTransform;
    }
}
