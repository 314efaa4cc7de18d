/*
 * Copies an asset through its own CopyAsset, and a scene object or component by rebuilding the
 * whole subtree of its object. Build makes the objects and components and records each pair in a
 * CopyMap; Fill then copies the stored fields with that map at hand. The copy stays a template
 * until Copy places it, so nothing in it wakes before its fields are filled.
 */
using System.Numerics;

namespace Quarn.Engine;

/// <summary>Copies subtrees and assets by their stored fields.</summary>
internal static class ObjectCopier
{
    public static T Copy<T>(T source, Transform? parent, (Vector3 Position, Quaternion Rotation)? world) where T : EngineObject
    {
        if (!source.Exists())
            throw new InvalidOperationException(source == null ? "There is nothing to copy: the source is null." : $"{source.Description} is destroyed and cannot be copied.");
        SceneObject? root = source as SceneObject ?? (source as Component)?.SceneObject;
        // An asset has no place in a scene, so parent and world go unused here.
        if (root == null)
        {
            var asset = (T)source.CopyAsset();
            asset.Name = source.Name;
            return asset;
        }

        var map = new CopyMap();
        SceneObject copy = Build(root, null, map);
        Fill(root, map);
        // A component as source yields its own counterpart, not the copied object.
        T result = (T)map.Of(source);
        if (world is { } placement)
            copy.PlaceAt(parent, placement.Position, placement.Rotation);
        else
            copy.Place(parent);
        return result;
    }

    // All objects exist before the first field is copied, so references find their counterpart.
    private static SceneObject Build(SceneObject source, Transform? parent, CopyMap map)
    {
        var copy = SceneObject.CreateTemplate(source.Name, (Transform)SceneObject.CreateComponent(source.Transform.GetType()));
        if (parent != null)
            copy.Transform.JoinParent(parent);
        copy.SetSwitches(source.ActiveSelf, source.Layer, source.Tag);
        map.Add(source, copy);
        map.Add(source.Transform, copy.Transform);
        // Index 0 is the transform, which the template got at its creation and Adopt would refuse.
        for (int i = 1; i < source.Components.Count; i++)
        {
            Component component = SceneObject.CreateComponent(source.Components[i].GetType());
            copy.Adopt(component);
            map.Add(source.Components[i], component);
        }

        foreach (Transform child in source.Transform.Children)
            Build(child.Owner, copy.Transform, map);
        return copy;
    }

    /// <summary>
    /// Walks the source, not the copy. Unlike Build it starts at component 0, so the transform's
    /// stored local placement is carried over too.
    /// </summary>
    private static void Fill(SceneObject source, CopyMap map)
    {
        foreach (Component component in source.Components)
            StoredType.Of(component.GetType()).Copy(component, map.Of(component), map);
        foreach (Transform child in source.Transform.Children)
            Fill(child.Owner, map);
    }
}
