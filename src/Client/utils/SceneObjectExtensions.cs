/// <summary>The operations of <see cref="SceneObjectUtils"/> that callers use all the time, on objects and components.</summary>
public static class SceneObjectExtensions
{
    /// <summary>
    /// Looks for an existing T first and adds one only when there is none, so repeated calls return
    /// the same component.
    /// </summary>
    public static T AddMissingComponent<T>(this SceneObject sceneObject) where T : Component, new() =>
        SceneObjectUtils.AddMissingComponent<T>(sceneObject);

    public static T AddMissingComponent<T>(this Component component) where T : Component, new() =>
        SceneObjectUtils.AddMissingComponent<T>(component.SceneObject);

    /// <summary>
    /// The copy shares the source's parent; a null setActive skips the SetActive call.
    /// </summary>
    public static SceneObject Duplicate(this SceneObject sceneObject, bool? setActive = null) =>
        SceneObjectUtils.Duplicate(sceneObject, setActive);

    public static SceneObject Duplicate(this Component component, bool? setActive = null) =>
        SceneObjectUtils.Duplicate(component, setActive);

    /// <summary>
    /// Clones the component's whole object, which must hold a T because the lookup on the copy
    /// isn't checked.
    /// </summary>
    public static T Duplicate<T>(this Component component, bool? setActive = null) where T : Component =>
        SceneObjectUtils.Duplicate<T>(component, setActive);

    public static string GetFullPath(this SceneObject sceneObject) => SceneObjectUtils.GetFullPath(sceneObject);

    /// <summary>
    /// Only the name is lower-cased, so "boss" matches "Enemy [Boss]" but "Boss" doesn't.
    /// </summary>
    public static bool HasTag(this SceneObject sceneObject, string tag) => SceneObjectUtils.HasTag(sceneObject, tag);
}
