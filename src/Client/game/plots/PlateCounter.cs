/// <summary>A row or ring of plates that fill one by one.</summary>
public sealed class PlateCounter : Component
{
    [Stored] internal MeshRenderer[] plates = [];
    [Stored] internal Mesh full = null!;
    [Stored] internal Mesh empty = null!;

    private int filled_;

    /// <summary>How many plates there are.</summary>
    public int Length => plates.Length;

    public int Filled
    {
        get => filled_;
        set
        {
            value = Math.Clamp(value, 0, plates.Length);
            for (; filled_ < value; filled_++)
                plates[filled_].Mesh = full;
            while (filled_ > value)
                plates[--filled_].Mesh = empty;
        }
    }
}
