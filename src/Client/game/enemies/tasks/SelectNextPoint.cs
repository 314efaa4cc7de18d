/// <summary>Advances an index through a list of way points, and back to 0 after the last.</summary>
public sealed class SelectNextPoint : TreeTask
{
    [Stored] public SharedVector3List way = null!;
    [Stored] public SharedInt index = null!;

    protected override TreeStatus OnUpdate()
    {
        if (way.Value is not { Length: > 0 and var count })
            return TreeStatus.Failure;
        index.Value = index.Value + 1 < count ? index.Value + 1 : 0;
        return TreeStatus.Success;
    }
}
