/*
 * Restores the materials of a fresh copy of a template. RestoreMaterials first lets
 * RestoreHierarchy find each node's transform and hand the material records the materials from the
 * renderers' slots; ReadMaterial then gives these their shader, values, tags and queue. The
 * textures are tagged and exchanged for external ones in between, because the materials look them
 * up by index. A file may cache the hierarchy object, so each run overwrites the references that
 * the previous instance left in it.
 */
namespace ObrelBundles;

// Walks a new instance along its hierarchy and rebuilds the materials, which all instances of a bundle share.
public static partial class RenderHierarchyUtils
{
    /// <summary>Textures that come from outside the bundles, by the names that a <see cref="TexturesHolder"/> asks for.</summary>
    public static Dictionary<string, Texture>? externalTextures;

    private static readonly RenderHierarchyParser defaultParser_ = new();

    /// <summary>
    /// False means that the instance is gone or does not match its hierarchy. A missing holder is
    /// only reported: the materials still get their shaders and other values.
    /// </summary>
    public static bool RestoreMaterials(RenderHierarchy data, Transform? transform, string? nameTag = null, IRenderHierarchyParser? parser = null)
    {
        if (!transform.Exists() || !RestoreHierarchy(data, transform))
            return false;

        if (data.materials.Count > 0)
        {
            var holder = transform.SceneObject.GetComponent<TexturesHolder>();
            if (holder.Exists())
                PrepareTextures(holder, nameTag);
            else
                Exc.Report(ExcMap.CONTENT_CORRUPT_GRAPHICS, $"{nameof(TexturesHolder)} not found, Object: {transform.Name}");
            foreach (var material in data.materials)
                ReadMaterial(holder, material, parser);
        }

        ReplaceUnsupportedParticleShaders(transform.SceneObject);
        return true;
    }

    /// <summary>Finds the transform of each node and the material of each record. False when the instance does not match the hierarchy.</summary>
    public static bool RestoreHierarchy(RenderHierarchy data, Transform transform)
    {
        for (var i = 0; i < data.hierarchy.Count; i++)
        {
            var node = data.hierarchy[i];
            // A negative parent, such as -1, stands for the instance itself. The other nodes
            // depend on transforms that earlier rounds of this loop have set, so the order of the
            // list matters.
            node.transform = node.parent < 0 ? transform : FindChild(data, i);
            if (!node.transform.Exists())
            {
                Exc.Report(ExcMap.MINOR_RUNTIME_ERROR, $"unable to restore hierarchy for {transform}");
                return false;
            }

            // Assigned even when the node has no materials, so that a cached node does not keep
            // the renderer of an earlier instance.
            node.renderer = node.materialId.Count > 0 ? node.transform.SceneObject.GetComponent<Renderer>() : null;
            if (!node.renderer.Exists())
                continue;
            node.renderer.ReceivesShadows = false;
            // A mismatch ends the walk here; nodes and records that were already visited keep
            // their new references.
            if (!TakeMaterials(data, node.materialId, node.renderer.SharedMaterials))
                return false;
        }

        return true;
    }

    /// <param name="holder">Without one, no texture is set.</param>
    public static void ReadMaterial(TexturesHolder? holder, RenderHierarchyMaterial material, IRenderHierarchyParser? parser = null)
    {
        var shader = FindShader(holder, material, parser);
        // An existing material is changed in place, and so for everything that shares it. A record
        // without one, for instance because its slot was empty, gets a new material under the
        // record's name.
        if (material.material.Exists())
            material.material.Shader = shader;
        else
            material.material = new Material(shader) { Name = material.name };

        var textures = holder?.textures ?? [];
        for (var i = 0; i < material.shaderProperties.Count; i++)
        {
            var property = material.shaderProperties[i];
            // The stored index is replaced by the place in the list, since defaults are looked up
            // by it: the third property gets 2, whatever the JSON says.
            property.index = i;
            // The fallback works property by property, so a custom parser can handle one and leave
            // the next to the default parser.
            if (parser is null || !parser.ReadProperty(shader, textures, material, property))
                defaultParser_.ReadProperty(shader, textures, material, property);
        }

        foreach (var tag in material.shaderTags)
            material.material.SetTag(tag.name, tag.value);
        if (material.renderQueue != 0)
            material.material.RenderQueue = material.renderQueue;
    }

    /// <summary>Tags a texture's name, so that a developer can see its owner in a list of textures.</summary>
    public static void TryAddTag(string? nameTag, Texture? texture)
    {
        // A name that begins with a bracket counts as tagged, so a texture with two owners keeps
        // the first tag: "Rock" becomes "[ui]Rock" and is not tagged again.
        if (CompileConstants.RETAIL || !texture.Exists() || string.IsNullOrEmpty(nameTag) || texture.Name.StartsWith('['))
            return;
        var tag = $"[{nameTag}]";
        if (!texture.Name.Contains(tag, StringComparison.Ordinal))
            texture.Name = tag + texture.Name;
    }

    /// <summary>
    /// Writes into the holder's own list, so it has to run before the materials read from it.
    /// Entries with an unknown name or an index outside the list are skipped, and the bundled
    /// texture stays.
    /// </summary>
    public static void TryAssignExternalTextures(TexturesHolder holder)
    {
        if (externalTextures is null || BundlesDeveloperSettings.skipExternalTextures)
            return;
        foreach (var wanted in holder.externalTextures)
            if (wanted.index >= 0 && wanted.index < holder.textures.Count && externalTextures.TryGetValue(wanted.name, out var texture))
                holder.textures[wanted.index] = texture;
    }

    /// <summary>A parent that is not listed before the node would be that of an earlier instance.</summary>
    private static Transform? FindChild(RenderHierarchy data, int nodeIndex)
    {
        var node = data.hierarchy[nodeIndex];
        if (node.parent >= nodeIndex)
            return null;
        // The parent comes earlier in the list, and RestoreHierarchy stops at the first node
        // without a transform, so this one is set.
        var parent = data.hierarchy[node.parent].transform!;
        return node.childId >= 0 && node.childId < parent.ChildCount ? parent.GetChild(node.childId) : null;
    }

    /// <summary>
    /// Hands the renderer's materials to the records. The slot moves on only when an id differs
    /// from the one before it: ids 4, 4, 7 use slots 0, 0, 1. With 4, 7, 4 there are three slots,
    /// and record 4 ends up with the material of the last.
    /// </summary>
    private static bool TakeMaterials(RenderHierarchy data, List<int> ids, Material?[] slots)
    {
        var slot = -1;
        for (var i = 0; i < ids.Count; i++)
        {
            if (i == 0 || ids[i] != ids[i - 1])
                slot++;
            // An unknown id, or more runs of equal ids than the renderer has slots, means a
            // mismatch; surplus slots are accepted.
            if (ids[i] < 0 || ids[i] >= data.materials.Count || slot >= slots.Length)
                return false;
            data.materials[ids[i]].material = slots[slot];
        }

        return true;
    }

    private static void PrepareTextures(TexturesHolder holder, string? nameTag)
    {
        foreach (var texture in holder.textures)
            TryAddTag(nameTag, texture);
        TryAssignExternalTextures(holder);
    }

    private static Shader FindShader(TexturesHolder? holder, RenderHierarchyMaterial material, IRenderHierarchyParser? parser)
    {
        if (parser is not null && parser.GetShader(material.shaderName, out var custom))
            return custom;
        if (defaultParser_.GetShader(material.shaderName, out var shader))
            return shader;
        // The failure is reported but does not stop the restoring; the material goes on with a
        // plain textured shader.
        Exc.Report(
            ExcMap.CONTENT_CORRUPT_GRAPHICS, $"Shader '{material.shaderName}' not found, Material: {material.name}, Object: {holder?.Name}");
        return Shader.Find("Unlit/Texture")!;
    }

    private static void ReplaceUnsupportedParticleShaders(SceneObject root)
    {
        var renderers = new List<ParticleRenderer>();
        root.GetComponentsInChildren(renderers);
        foreach (var renderer in renderers)
            if (renderer.SharedMaterials is [{ Shader.IsSupported: false } material, ..])
                SceneObjectUtils.ReassignShader(material);
    }
}
