/*
 * Finds by reflection which Component callbacks a type overrides, and keeps the result per type in
 * Known, where Of looks it up or has it made. The fitting component lists are fetched apart from
 * that, and again whenever ComponentList.Version has moved, because a list can register after the
 * traits were made.
 */
using System.Collections.Concurrent;
using System.Reflection;

namespace Quarn.Engine;

/// <summary>The callbacks that a component type can override, as flags.</summary>
[Flags]
internal enum ComponentCallbacks
{
    None = 0,
    OnValidate = 1 << 0, Awake = 1 << 1, OnEnable = 1 << 2, Start = 1 << 3, FixedUpdate = 1 << 4, Update = 1 << 5,
    LateUpdate = 1 << 6, OnGui = 1 << 7, OnDisable = 1 << 8, OnDestroy = 1 << 9, OnParentChanged = 1 << 10,
    OnFocus = 1 << 11, OnPause = 1 << 12, OnQuit = 1 << 13, OnTriggerEnter = 1 << 14, OnTriggerExit = 1 << 15,
    OnRootMotion = 1 << 16,
}

/// <summary>What the engine knows about a component type: which callbacks it overrides, and which lists it belongs to.</summary>
internal sealed class ComponentTraits
{
    private static readonly ConcurrentDictionary<Type, ComponentTraits> Known = new();

    private readonly Type type;
    private ComponentList[] lists = [];
    /// <summary>
    /// Version starts at 0 and only rises, so -1 makes the first read of Lists fetch.
    /// </summary>
    private int listsVersion = -1;

    private ComponentTraits(Type type)
    {
        this.type = type;
        // DeclaredOnly shows one level at a time, so the walk climbs towards Component, and
        // overrides in base classes count too.
        for (Type? level = type; level != null && level != typeof(Component); level = level.BaseType)
        {
            foreach (MethodInfo method in level.GetMethods(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
            {
                // The base definition must lie in Component, so a new virtual method that merely
                // shares a callback's name sets no flag.
                if (method.IsVirtual && method.GetBaseDefinition().DeclaringType == typeof(Component) && Enum.TryParse(method.Name, out ComponentCallbacks callback))
                    Overrides |= callback;
            }
        }
    }

    public ComponentCallbacks Overrides { get; }

    /// <summary>The registered lists whose element type fits this type.</summary>
    public ComponentList[] Lists
    {
        get
        {
            if (listsVersion != ComponentList.Version)
            {
                listsVersion = ComponentList.Version;
                lists = ComponentList.Fitting(type);
            }

            return lists;
        }
    }

    public static ComponentTraits Of(Type type) => Known.GetOrAdd(type, static missing => new ComponentTraits(missing));

    public bool Has(ComponentCallbacks callback) => (Overrides & callback) != 0;
}
