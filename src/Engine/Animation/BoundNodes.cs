using System.Numerics;

namespace Quarn.Engine;

/// <summary>The nodes below an animator that its clips have named so far, and the pose that is being blended for them.</summary>
internal sealed class BoundNodes(Transform root)
{
    private readonly List<Node> nodes = [];
    private readonly Dictionary<AnimationClip, Node[]> nodesOfClips = [];

    /// <summary>Looks up each node by its name again. A node that is still there keeps its rest pose.</summary>
    public void Rebind()
    {
        foreach (Node node in nodes)
            node.Bind(Find(root, node.Name));
    }

    /// <summary>Adds a clip to the layer that is being mixed.</summary>
    public void Add(AnimationClip clip, double laps, float weight)
    {
        if (weight <= 0 || clip.Tracks.Length == 0)
            return;
        Node[] moved = NodesOf(clip);
        float share = clip.ShareAt(laps);
        for (int i = 0; i < moved.Length; i++)
            moved[i].Add(clip.Tracks[i].At(share), weight);
    }

    /// <summary>Blends the layer over the earlier ones. Nodes that its clips don't animate keep their pose.</summary>
    public void EndLayer(float weight)
    {
        foreach (Node node in nodes)
            node.EndLayer(weight);
    }

    /// <summary>Applies the blended pose to the nodes, and starts the next one from the rest pose.</summary>
    public void Write()
    {
        foreach (Node node in nodes)
            node.Write();
    }

    private static Transform? Find(Transform above, string name)
    {
        foreach (Transform child in above.Children)
        {
            if ((child.Name == name && !child.Owner.IsDoomed ? child : Find(child, name)) is { } found)
                return found;
        }

        return null;
    }

    private Node[] NodesOf(AnimationClip clip)
    {
        if (nodesOfClips.TryGetValue(clip, out Node[]? moved))
            return moved;
        moved = new Node[clip.Tracks.Length];
        for (int i = 0; i < moved.Length; i++)
            moved[i] = NodeCalled(clip.Tracks[i].Node);
        return nodesOfClips[clip] = moved;
    }

    private Node NodeCalled(string name)
    {
        if (nodes.Find(node => node.Name == name) is { } known)
            return known;
        var added = new Node(name);
        added.Bind(Find(root, name));
        nodes.Add(added);
        return added;
    }

    private sealed class Node(string name)
    {
        private Transform? target;
        private (Vector3 Position, Quaternion Rotation, Vector3 Scale) rest;
        private NodePose pose = NodePose.Rest;
        private NodePose layerPose;
        private float layerCover;

        public string Name => name;

        public void Bind(Transform? found)
        {
            if (found != null && found != target)
                rest = (found.LocalPosition, found.LocalRotation, found.LocalScale);
            target = found;
        }

        public void Add(in NodePose added, float weight)
        {
            layerPose = layerCover == 0 ? added : NodePose.Lerp(layerPose, added, weight / (layerCover + weight));
            layerCover += weight;
        }

        public void EndLayer(float weight)
        {
            if (layerCover > 0)
                pose = layerCover * weight >= 1 ? layerPose : NodePose.Lerp(pose, layerPose, layerCover * weight);
            layerCover = 0;
        }

        public void Write()
        {
            if (target.Exists())
            {
                target.LocalPosition = rest.Position + pose.Offset;
                target.LocalRotation = rest.Rotation * pose.Turn;
                target.LocalScale = rest.Scale * pose.Scale;
            }

            pose = NodePose.Rest;
        }
    }
}
