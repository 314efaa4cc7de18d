using TemplatesManagement;

namespace UIModule;

public static class CanvasUtils
{
    /// <summary>Instantiates the template with this component on the main canvas. Returns null if there is no such template.</summary>
    /// <param name="silent">Logs no error for a missing template.</param>
    public static T? AddWidget<T>(Context context, WidgetLayer layer, bool silent = false) where T : Component
    {
        var templates = context.GetSharedObject<TemplatesManager>();
        if (templates.GetTemplate<T>(silent) is null)
            return null;
        if (Scenes.FindFirst<MainCanvas>(includeInactive: true) is not { } canvas)
        {
            Log.Error("There is no main canvas for {0}", typeof(T));
            return null;
        }

        return (T?)templates.InstantiateIn(typeof(T), canvas.GetParent(layer), silent);
    }
}
