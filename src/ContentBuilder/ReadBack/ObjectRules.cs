/*
 * Goes through all components of an ObjectTree, active or not, and reports colliders without size,
 * materials without shaders and required references that are unset. Only the references decide the
 * result, because callers read those fields next without testing them. EmptyFields and EmptyPlaces
 * call each other to reach into lists and nested objects, and build the path to each empty place
 * on the way back.
 */
using System.Collections;
using System.Numerics;
using System.Reflection;

namespace Quarn.ContentBuilder.ReadBack;

/// <summary>The checks that apply to every scene and template.</summary>
internal static class ObjectRules
{
    /// <summary>
    /// DeclaredOnly goes with the climb through base types in EmptyFields: each level lists its own
    /// fields, private ones included, and none appears twice.
    /// </summary>
    private const BindingFlags OwnFields = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    /// <summary>
    /// Shared so that its cache serves all checks. NullabilityInfoContext is not thread-safe, so
    /// checks must not run in parallel.
    /// </summary>
    private static readonly NullabilityInfoContext Nullability = new();

    /// <summary>Returns whether every required reference resolves.</summary>
    public static bool Check(ObjectTree objects, Inspection inspection)
    {
        CollidersHaveSize(objects, inspection);
        RenderersHaveShaders(objects, inspection);
        string[] empty = [.. objects.All<Component>().SelectMany(component => EmptyFields(component).Select(field => $"{component.GetType().Name}.{field} of {ObjectTree.PathOf(component)}"))];
        foreach (string field in empty)
            inspection.Error($"{field} is not set. Set it where the object is built, or declare the field with \"?\" if it may stay empty.");
        return empty.Length == 0;
    }

    private static void CollidersHaveSize(ObjectTree objects, Inspection inspection)
    {
        foreach (var collider in objects.All<Collider>())
        {
            // A capsule is judged by its radius alone, and kinds not listed pass as size one. A
            // convex collider without a mesh counts as zero.
            var size = collider switch
            {
                BoxCollider box => box.Size,
                SphereCollider sphere => new Vector3(sphere.Radius),
                CapsuleCollider capsule => new Vector3(capsule.Radius),
                CylinderCollider cylinder => new Vector3(cylinder.Radius, cylinder.Height, cylinder.Radius),
                ConvexCollider convex => convex.Mesh?.Bounds.Size ?? Vector3.Zero,
                _ => Vector3.One,
            };
            // Every axis has to be above zero, so a flat convex mesh of 2 × 0 × 2 is reported.
            inspection.Need(Vector3.GreaterThanAll(size, Vector3.Zero), $"The collider of {ObjectTree.PathOf(collider)} has no size.");
            // A rigid body on the object or any ancestor moves the collider; then only a
            // SolidCollider will do.
            bool moves = ObjectTree.Upwards(collider.Transform).Any(node => node.SceneObject.GetComponent<RigidBody>() != null);
            inspection.Need(collider is SolidCollider || !moves, $"{ObjectTree.PathOf(collider)} moves, so its collider has to be convex.");
        }
    }

    private static void RenderersHaveShaders(ObjectTree objects, Inspection inspection)
    {
        // The null test comes first, because the shader's name is read from the material.
        foreach (var renderer in objects.All<Renderer>().Where(renderer => Array.Exists(renderer.SharedMaterials, material => material == null || Shader.Find(material.Shader.Name) == null)))
            inspection.Error($"A material of {ObjectTree.PathOf(renderer)} is missing, or its shader is.");
    }

    /// <summary>The required fields that are null. Required means a stored reference that is not declared nullable, or an entry of such a list.</summary>
    private static IEnumerable<string> EmptyFields(object owner)
    {
        // Climbs from the actual type through its bases while they belong to the game's assembly,
        // so the engine's own fields are left out.
        for (var type = owner.GetType(); type?.Assembly == typeof(Context).Assembly; type = type.BaseType)
        {
            foreach (var field in type.GetFields(OwnFields).Where(field => !field.FieldType.IsValueType && field.IsDefined(typeof(StoredAttribute))))
            {
                foreach (string below in EmptyPlaces(field.GetValue(owner), Nullability.Create(field)))
                    yield return field.Name + below;
            }
        }
    }

    /// <summary>
    /// An empty path stands for the place itself, and callers put their part in front: a list field
    /// "targets" whose second entry is null gives "[1]", then "targets[1]". Engine objects and
    /// strings end the search, so it does not run on into other components. Entries are judged by
    /// the nullability declared for the list's element type.
    /// </summary>
    private static IEnumerable<string> EmptyPlaces(object? value, NullabilityInfo declared) => value switch
    {
        null => declared.ReadState == NullabilityState.NotNull ? [""] : [],
        EngineObject or string => [],
        IList list when (declared.ElementType ?? declared.GenericTypeArguments.FirstOrDefault()) is { } entry =>
            list.Cast<object?>().SelectMany((item, i) => EmptyPlaces(item, entry).Select(below => $"[{i}]{below}")),
        _ => EmptyFields(value).Select(below => "." + below),
    };
}
