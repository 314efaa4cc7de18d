/*
 * Turns requests for HUD states into shown and hidden elements. Elements are registered under an
 * id, and UpdateHud or Clear records a layer's request in LayerUtility, which calls ApplyState
 * with the winning id. ApplyState publishes the state through HudStateChanged, then sets mode and
 * visibility on the elements, while Update passes the engine's update event on to them.
 * Registering only stores an element: the state in force is not applied to it until the next
 * request.
 */
using System.Diagnostics.CodeAnalysis;
using ObrelEngine;
using ObrelEngine.Infrastructure;
using ObrelEngine.Utils;
using UIModule;
using UimoduleContent;

namespace Uimodule;

/// <summary>
/// Holds all elements of the HUD. Applying a HUD state shows those that it lists and hides the others. An element that throws is reported, and the
/// others go on.
/// </summary>
public sealed class UIManager : SharedObject
{
    // Made once: a delegate for each call would be garbage in every frame.
    private static readonly Action<UIElementController> update_ = static element => element.Update();

    private readonly OrderedDictionary<string, List<UIElementController>> elements_ = [];
    private readonly LayerUtility layerUtility_;
    private int appliedStates_;

    public UIManager() => layerUtility_ = new LayerUtility(id => ApplyState(id));

    public void RegisterElement(UIElementController element) => RegisterElement(context, element);

    public void RegisterElement(Context context, UIElementController element)
    {
        element.SetContext(context);
        Add(element);
    }

    /// <summary>Registers a plain scene object, which only needs to be shown and hidden.</summary>
    public void RegisterElement(string elementId, SceneObject sceneObject)
    {
        var element = new UIElementController(sceneObject, elementId);
        element.Reset();
        Add(element);
    }

    /// <summary>
    /// Several elements may share an id; the one registered first is returned.
    /// </summary>
    public bool TryGetElement(string id, [NotNullWhen(true)] out UIElementController? element)
    {
        element = elements_.TryGetValue(id, out var list) ? list.FirstOrDefault() : null;
        return element is not null;
    }

    /// <summary>
    /// Only the first element with the id is tested, so a T registered after it under the same id
    /// is not found.
    /// </summary>
    public bool TryGetElement<T>(string id, [NotNullWhen(true)] out T? element) where T : class
    {
        TryGetElement(id, out var found);
        element = found as T;
        return element is not null;
    }

    /// <summary>
    /// Searches by type alone, id by id in the order in which the ids were first registered; T may
    /// be an interface.
    /// </summary>
    public bool TryGetElement<T>([NotNullWhen(true)] out T? element) where T : class
    {
        element = elements_.Values.SelectMany(list => list).OfType<T>().FirstOrDefault();
        return element is not null;
    }

    public void UpdateHud(ContentLink<HudStateEntry> hudState, HudLayer layer)
    {
        if (UiDeveloperSettings.logHudState)
            Log.Info("Set hud {0} in {1}", hudState.Entry, layer);
        layerUtility_.Set(layer, hudState.Id);
    }

    /// <summary>
    /// The next layer with a request takes over: with 48 in ByWindow and 35 in ByGameMode, clearing
    /// ByWindow applies 35. If no request is left, the HUD stays as it is.
    /// </summary>
    public void Clear(HudLayer layer) => layerUtility_.Set(layer, 0);

    [DebugMethod]
    public void UpdateHudDebug(int hudStateId, int layer) => UpdateHud(hudStateId, (HudLayer)layer);

    [DebugMethodArguments]
    public void UpdateHudDebugArguments(DebugMethodArguments arguments)
    {
        var states = arguments.AddArgument(ParameterValueType.Custom, "hudStateId");
        states.AddValue("Clear", 0);
        foreach (var state in context.FindContent()?.GetSorted<HudStateEntry>() ?? [])
            states.AddValue($"{state.AdminTitle} ({state.TechTitle} {state.Id})", state.Id);
    }

    protected override void OnInit() => context.events.Subscribe<EngineUpdateEvent>(Update);

    protected override void OnDispose()
    {
        for (var i = 0; i < elements_.Count; i++)
        {
            var list = elements_.GetAt(i).Value;
            for (var j = 0; j < list.Count; j++)
            {
                // Hiding and disposing are guarded apart, so an element that fails to hide is
                // still disposed.
                SetActive(list[j], false);
                new Action(list[j].Dispose).SafeInvoke();
            }
        }

        elements_.Clear();
    }

    private static void SetActive(UIElementController element, bool state) => new Action<bool>(element.SetActive).SafeInvoke(state);

    private void Add(UIElementController element)
    {
        var id = element.ElementId ?? "";
        if (!elements_.TryGetValue(id, out var list))
            elements_.Add(id, list = []);
        list.Add(element);
    }

    // By index: an element may register others, or end this context.
    private void Update()
    {
        for (var i = 0; i < elements_.Count; i++)
        {
            var list = elements_.GetAt(i).Value;
            for (var j = 0; j < list.Count; j++)
                update_.SafeInvoke(list[j]);
        }
    }

    private void ApplyState(CachedContentLink<HudStateEntry> hudState)
    {
        var state = hudState.Entry;
        if (UiDeveloperSettings.logHudState)
            Log.Info("Apply hud {0}", state);

        HudStateChanged.current = hudState.Id;
        if (!string.IsNullOrEmpty(state?.StatTitle))
            HudStateChanged.statName = state.StatTitle;
        // If this call is number 5 and showing an element applies another state as number 6, the
        // loop below finds that 5 is no longer the latest and stops.
        var applied = ++appliedStates_;
        // Comes after current and statName are set, so that listeners read the new state.
        context.InvokeEventInParents<HudStateChanged>();

        // A copy, because an element being shown may register others under new ids, which would
        // break the enumeration.
        foreach (var list in elements_.Values.ToArray())
        {
            for (var i = 0; i < list.Count; i++)
            {
                // Whoever is shown may ask for another state. Then all elements have followed that one already.
                if (applied != appliedStates_)
                    return;
                var element = list[i];
                // Without a state, or without a row for this element, shown is null and the
                // element is hidden.
                var shown = state?.Element.Items?.Find(row => row.UiElement.Entry is { TechTitle: { } id } && id == element.ElementId);
                // Set before SetActive, so that OnInit and OnEnable can read it.
                element.mode = shown?.Mode;
                SetActive(element, shown is not null);
            }
        }
    }

    /// <summary>A layer with its title, for lists. The game shows none.</summary>
    public sealed class Layer
    {
        public HudLayer value;
        public string? title;
        public bool active;
    }
}
