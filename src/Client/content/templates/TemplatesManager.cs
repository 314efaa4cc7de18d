using ObrelEngine.Utils;

namespace TemplatesManagement;

/// <summary>
/// Instantiates the templates among the built-in resources. A holder is loaded by name, which registers its templates by theirs, also for
/// the managers of descendant contexts; any other template is found by a component on its root.
/// </summary>
[MultipleInstances]
public sealed class TemplatesManager : SharedObjectWithDisposeFlagCheck
{
    private readonly Dictionary<Type, Component> holdersByComponent_ = [];
    private readonly Dictionary<string, SceneObject> holdersByType_ = [];
    private readonly Dictionary<string, SceneObject> templatesByName_ = [];
    private SceneObject? templateHoldersContainer_;

    public static SceneObject GetInstance(SceneObject template, Transform? parent) => EngineObject.Instantiate(template, parent);

    [DebugMethod("UnloadUnusedAssets", DebugMethodCategory.Profiling)]
    public static void UnloadUnusedAssets(bool gcOnly)
    {
        GC.Collect();
        if (!gcOnly)
            Resources.UnloadUnused();
    }

    /// <summary>Loads a holder and registers its templates. Once is enough.</summary>
    public void Load(string holder)
    {
        if (holdersByType_.ContainsKey(holder))
            return;
        if (Resources.Load<SceneObject>(holder) is not { } resource)
            throw new InvalidOperationException($"The resources hold no templates \"{holder}\".");
        if (resource.GetComponent<TemplatesHolder>() is null)
            throw new InvalidOperationException($"The resource \"{holder}\" has no {nameof(TemplatesHolder)} on its root.");

        if (!templateHoldersContainer_.Exists())
        {
            templateHoldersContainer_ = new SceneObject("templateHoldersContainer layer: " + context.name);

            // Nothing in a template may run or be found before it is copied.
            templateHoldersContainer_.SetActive(false);
            Scenes.Keep(templateHoldersContainer_);
        }

        var instance = EngineObject.Instantiate(resource, templateHoldersContainer_.Transform);
        TemplatesHolderUtils.Read(instance.GetComponent<TemplatesHolder>()!, templatesByName_);
        holdersByType_.Add(holder, instance);
    }

    public bool Contains(string name) => templatesByName_.ContainsKey(name);

    /// <summary>Finds a template by name, here or in the managers of ancestor contexts.</summary>
    public SceneObject? GetTemplate(string name)
    {
        if (templatesByName_.TryGetValue(name, out var template))
            return template;
        return context.TryFindServiceInParents<TemplatesManager>(out var manager) ? manager.GetTemplate(name) : null;
    }

    public T? GetTemplate<T>(string name) where T : class => GetTemplate(name)?.GetComponent<T>();

    /// <param name="silent">Without an error line when no template has the component.</param>
    public Component? GetTemplate(Type type, bool silent)
    {
        if (holdersByComponent_.TryGetValue(type, out var known) && known.Exists())
            return known;
        foreach (var path in Resources.FindTemplates(type))
            if (Resources.Load<SceneObject>(path)?.GetComponent(type) is { } found)
                return holdersByComponent_[type] = found;
        if (!silent)
            Log.Error("Could not find template of type {0} in resources", type);
        return null;
    }

    public T? GetTemplate<T>(bool silent) where T : Component => (T?)GetTemplate(typeof(T), silent);

    public Component? Instantiate(Type type, bool silent) => InstantiateIn(type, null, silent);

    public T? Instantiate<T>(bool silent) where T : Component => (T?)Instantiate(typeof(T), silent);

    public Component? InstantiateIn(Type type, Transform? parent, bool silent) =>
        GetTemplate(type, silent) is { } template ? EngineObject.Instantiate(template, parent) : null;

    /// <param name="prefix">Put in front of the template's name.</param>
    public SceneObject Instantiate(string name, string? prefix, Transform? parent)
    {
        var template = GetTemplate(name) ?? throw new InvalidOperationException($"There is no template \"{name}\".");
        var copy = GetInstance(template, parent);
        copy.Name = prefix + template.Name;
        return copy;
    }

    public T Instantiate<T>(string name) where T : Component => InstantiateIn<T>(name, null);

    public T InstantiateIn<T>(string name, Transform? parent) where T : Component =>
        Instantiate(name, null, parent).GetComponent<T>()
        ?? throw new InvalidOperationException($"The template \"{name}\" has no {typeof(T).Name} on its root.");

    protected override void OnDispose()
    {
        EngineObject.Destroy(templateHoldersContainer_);
        templateHoldersContainer_ = null;
        holdersByComponent_.Clear();
        templatesByName_.Clear();
        holdersByType_.Clear();
    }
}
