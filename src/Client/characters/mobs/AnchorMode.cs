namespace MobGraphics;

/// <summary>The ways in which a model is attached to a rig, as the table "anchor_mode" names them. Any other text attaches plainly.</summary>
public static class AnchorMode
{
    public const string None = "None";

    /// <summary>Parents the model to the rig itself.</summary>
    public const string PlainParent = "plain_parent";

    /// <summary>Parents the model to the anchor node that it names, or else to the rig itself.</summary>
    public const string ByAnchorName = "by_anchor_name";

    /// <summary>Parents each node of the model to the rig's node of the same name.</summary>
    public const string AllChildrenByName = "all_children_by_name";

    /// <summary>Parents the model to the anchor node that it names, or else node by node.</summary>
    public const string Mixed = "mixed";

    public const int TotalCount = 5;
}
