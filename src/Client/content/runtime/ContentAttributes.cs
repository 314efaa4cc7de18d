/// <summary>For authoring tools: the column names a file in this folder.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class ContentFileAttribute(string path) : Attribute
{
    public readonly string path = path;
}

/// <summary>For authoring tools: the column links a link row to its master.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class ContentLinkMasterAttribute : Attribute;

/// <summary>For authoring tools: the files of this table ship with the package.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class TableStreamingAssetsAttribute : Attribute;
