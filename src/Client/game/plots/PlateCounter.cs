/// <summary>A row or ring of plates that fill one by one.</summary>
public sealed class PlateCounter : Component
{
    [Stored] internal MeshRenderer[] plates = [];
    [Stored] internal Mesh full = null!;
    [Stored] internal Mesh empty = null!;

    private int filled;

    /// <summary>How many plates there are.</summary>
    public int Length => plates.Length;

    public int Filled
    {
        get => filled;
        set
        {
            value = Math.Clamp(value, 0, plates.Length);
            for (; filled < value; filled++)
                plates[filled].Mesh = full;
            while (filled > value)
                plates[--filled].Mesh = empty;
        }
    }
}
