namespace UIModule;

/// <summary>Base of the components on the root of a UI template, which hold references to the template's parts.</summary>
public class UIBaseHierarchy : Component
{
    [Stored] public SceneObject? Object = null;
    [Stored] public RectTransform? Rect = null;

    public void SetActive(bool value) => Object.OrNone()?.SetActive(value);

    /// <summary>Finds the components on this object and its descendants, including inactive ones, in the template's order.</summary>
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
