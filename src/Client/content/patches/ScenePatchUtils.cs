/*
 * Walks a JSON tree alongside the objects of the active scene and changes them in place.
 * ApplyPatch picks the node for that scene, ApplyToScene finds the named objects, and
 * ApplyToObject descends through children until a name means a component or a member. Values end
 * in SetValue, which hands them to ReflectionUtils as text. PatchUtilsTreeFormat calls it for the
 * "scenes" member of a patch.
 */
using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using Newtonsoft.Json.Linq;
using ObrelEngine.Utils;

namespace ObrelEngine;

/// <summary>
/// Applies the part of a patch that changes scene objects: scene → object → children, components and members.
/// A value that does not fit makes a warning; a wrong structure ends the patch with an exception.
/// </summary>
public static class ScenePatchUtils
{
    [DebugMethod]
    public static void ApplyPatchString(string source) => ApplyPatch(PatchJson.Parse(source));

    /// <summary>Applies the part of the patch that is written for the active scene.</summary>
    public static void ApplyPatch(JToken patchJson)
    {
        // Nodes for other scenes are passed over without a message, and are not kept for when such
        // a scene becomes active.
        foreach (var scene in PatchJson.Members(patchJson).Where(scene => scene.Name == Scenes.Active.Name))
            ApplyToScene(scene.Value);
    }

    private static void ApplyToScene(JToken node)
    {
        foreach (var member in PatchJson.Members(node))
        {
            // A name that is not found is skipped, with its whole subtree.
            if (Scenes.Find(member.Name) is { } found)
                ApplyToObject(found, member.Value);
        }
    }

    private static void ApplyToObject(SceneObject sceneObject, JToken node)
    {
        if (PatchJson.Deletes(node))
        {
            EngineObject.Destroy(sceneObject);
            return;
        }

        foreach (var member in PatchJson.Members(node))
        {
            // The first match wins: a child hides a component of the same name, and a component
            // hides a member.
            if (TryGetChild(sceneObject, member.Name, out var child))
                ApplyToObject(child.SceneObject, member.Value);
            else if (sceneObject.GetComponent(member.Name) is { } component)
                ApplyToComponent(component, member.Value);
            else
                SetValue(sceneObject, member);
        }
    }

    /// <summary>"#2" is the third child.</summary>
    private static bool TryGetChild(SceneObject sceneObject, string path, [NotNullWhen(true)] out Transform? child)
    {
        // If no number follows the "#", as in "#top", the whole text is looked up as a path.
        child = path.StartsWith('#') && int.TryParse(path.AsSpan(1), CultureInfo.InvariantCulture, out var index)
            ? sceneObject.Transform.GetChild(index)
            : sceneObject.Transform.Find(path);
        return child is not null;
    }

    private static void ApplyToComponent(Component component, JToken node)
    {
        // The string "null" in place of the members removes the component itself.
        if (PatchJson.Deletes(node))
        {
            EngineObject.Destroy(component);
            return;
        }

        foreach (var member in PatchJson.Members(node))
            SetValue(component, member);
    }

    private static void SetValue(object target, JProperty member)
    {
        if (member.Value is not JArray elements)
        {
            ReflectionUtils.SetValue(target, member.Name, GetString(member.Value));
            return;
        }

        // Each element is written to its own index, and an empty text leaves that element as it
        // is: ["a", "", "c"] sets 0 and 2 only. Outside an array an empty text is written.
        foreach (var (index, element) in elements.Index())
        {
            if (GetString(element) is { Length: > 0 } text)
                ReflectionUtils.SetValue(target, member.Name, text, index);
        }
    }

    /// <summary>
    /// Numbers are written with a point whatever the device's culture, so 0.5 stays "0.5". JSON's
    /// own null and nested objects or arrays become the text "null".
    /// </summary>
    private static string GetString(JToken value) => value.Type switch
    {
        JTokenType.String => (string)value!,
        JTokenType.Integer or JTokenType.Float => ((double)value).ToString(CultureInfo.InvariantCulture),
        JTokenType.Boolean => (bool)value ? "true" : "false",
        _ => "null",
    };
}
