using System.Reflection;
using ObrelEngine.Utils;

namespace UIModule;

/// <summary>A UI element whose view is a template with a component <typeparamref name="T"/>. It is found on the canvas, or instantiated there.</summary>
public class UIElementController<T> : UIElementController, IUIInitializer where T : Component
{
    private const float FadeSeconds = 0.3f;

    protected T hierarchy_ = null!;

    /// <summary>When true, the element fades in and out.</summary>
    protected virtual bool DefaultAppearanceTween => false;

    public virtual bool TryInitializeHierarchy(Context context, Transform parent)
    {
        if (string.IsNullOrEmpty(ElementId) && GetType().GetCustomAttribute<IdAttribute>() is { } id)
            elementId_ = id.stringId;

        var found = Find(parent);
        if (found is null)
        {
            found = CanvasUtils.AddWidget<T>(context, WidgetLayer.MiddleWidget, true);
            if (found is null)
                return false;
            AddDisposable(new SceneObjectActivator(found, true));
        }

        hierarchy_ = found;
        sceneObject_ = found.SceneObject;
        sceneObject_.SetActive(false);
        appearanceTween_ = GetAppearanceTween();
        return true;
    }

    /// <summary>Returns whether this element uses the hierarchy. False leaves it to another element.</summary>
    protected virtual bool Validate(T hierarchy) => true;

    protected virtual TweenPreset? GetAppearanceTween() =>
        DefaultAppearanceTween ? new FaderTween(hierarchy_.SceneObject, FadeSeconds) : null;

    private T? Find(Transform parent)
    {
        var candidates = new List<T>();
        parent.SceneObject.GetComponentsInChildren(candidates, includeInactive: true);
        return candidates.Find(candidate => candidate.Exists() && Validate(candidate));
    }
}
