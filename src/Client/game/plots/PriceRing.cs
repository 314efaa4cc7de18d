using System.Numerics;

namespace ObjectsInteractionsModule;

/// <summary>
/// A ring on the ground with one plate for each unit of a price, filling clockwise from the far side. Its mesh is made
/// here, since a patch may change the price without a new level.
/// </summary>
public sealed class PriceRing : Component
{
    private const int MaxPlates = 40;
    private const int StepsPerPlate = 8;
    private const int StepsPerRing = 48;

    [Stored] internal MeshRenderer view = null!;
    [Stored] internal MeshRenderer ground = null!;
    [Stored] internal float innerRadius = 0.9f;
    [Stored] internal float outerRadius = 1.16f;

    /// <summary>The currencies that have colours of their own, in the order of the colours. Any other takes the first.</summary>
    [Stored] internal int[] moneyIds = [];
    [Stored] internal Color[] paidColors = [];
    [Stored] internal Color[] openColors = [];

    /// <summary>Tints of the disc under the ring. White leaves the disc its shared material.</summary>
    [Stored] internal Color[] groundColors = [];

    private Mesh? mesh_;

    public int Plates { get; private set; }

    public int PaidPlates { get; private set; }

    /// <summary>Rebuilds the ring for the paid part of a price. With a high price, one plate represents several units.</summary>
    public void Show(int moneyId, int paid, int price)
    {
        Plates = Math.Clamp(price, 1, MaxPlates);
        PaidPlates = paid * Plates / Math.Max(1, price);
        var look = Math.Max(0, Array.IndexOf(moneyIds, moneyId));
        var (points, colors, triangles) = (new List<Vector3>(), new List<Color32>(), new List<int>());
        for (var plate = 0; plate < Plates; plate++)
        {
            AddPlate(plate, points, triangles);
            colors.AddRange(Enumerable.Repeat((Color32)(plate < PaidPlates ? paidColors : openColors)[look], points.Count - colors.Count));
        }

        mesh_ = mesh_.OrNone() ?? new Mesh { Name = "Price" };
        mesh_.Set([.. points], [.. triangles], [.. Enumerable.Repeat(Vector3.UnitY, points.Count)], [.. colors]);
        view.Mesh = mesh_;
        if (groundColors[look] != Color.White)
            ground.Material.Color = groundColors[look];
    }

    protected override void OnDestroy() => Destroy(mesh_);

    private void AddPlate(int plate, List<Vector3> points, List<int> triangles)
    {
        var share = MathF.Tau / Plates;
        var gap = MathF.Min(float.DegreesToRadians(8), share / 5);
        var steps = Math.Max(StepsPerPlate, StepsPerRing / Plates);
        for (var step = 0; step <= steps; step++)
        {
            var (sine, cosine) = MathF.SinCos(plate * share + gap / 2 + (share - gap) * step / steps);
            var first = points.Count;
            points.Add(new Vector3(sine, 0, cosine) * innerRadius);
            points.Add(new Vector3(sine, 0, cosine) * outerRadius);
            if (step < steps)
                triangles.AddRange(first, first + 1, first + 3, first, first + 3, first + 2);
        }
    }
}
