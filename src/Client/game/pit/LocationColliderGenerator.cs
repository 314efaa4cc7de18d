using System.Numerics;
using System.Runtime.InteropServices;

/// <summary>Cuts the pits' openings out of the physical floor. Its polygons lie in a plane whose x and y are the world's x and z.</summary>
public sealed class LocationColliderGenerator : Component
{
    private const int Corners = 16;

    /// <summary>The stamp: its path 0 is the outline of a pit of radius 1.</summary>
    [Stored] internal PolygonCollider2D _quarn2DCollider = null!;

    /// <summary>Path 0 is the floor's outline, the others are openings.</summary>
    [Stored] internal PolygonCollider2D _floor2DCollider = null!;
    [Stored] internal MeshCollider _generatedMeshCollider = null!;
    [Stored] internal float _initialScele = 1;

    private readonly List<PlayerQuarn> _quarns = [];
    private readonly List<Vector2> opening_ = [];
    private bool _isActivate;
    private Mesh? _generatedMesh;

    public void AddQuarn(PlayerQuarn quarn) => _quarns.Add(quarn);

    public void RemoveQuarn(PlayerQuarn quarn) => _quarns.Remove(quarn);

    /// <summary>Cuts the opening where the stamp lies. From now on the openings follow the pits.</summary>
    public void Activate()
    {
        Span<Vector2> outline = stackalloc Vector2[Corners];
        for (var i = 0; i < Corners; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / Corners);
            outline[i] = new Vector2(cos, sin);
        }

        for (var i = 0; i < _quarns.Count; i++)
        {
            _quarn2DCollider.PathCount = i + 1;
            _quarn2DCollider.SetPath(i, outline);
            MakeQuarn2D(i + 1);
        }

        GenerateFloor3DMeshCollider();
        _isActivate = true;
    }

    /// <summary>Copies the stamp, at its current position, into this path of the floor, which becomes the floor's last path.</summary>
    public void MakeQuarn2D(int path)
    {
        _quarn2DCollider.GetPath(0, opening_);
        var opening = CollectionsMarshal.AsSpan(opening_);
        foreach (ref var point in opening)
            point = _quarn2DCollider.Transform.TransformPoint(new Vector3(point, 0)).AsVector2();
        _floor2DCollider.PathCount = path + 1;
        _floor2DCollider.SetPath(path, opening);
    }

    public void UpdateColliders()
    {
        var stamp = _quarn2DCollider.Transform;
        for (var i = 0; i < _quarns.Count; i++)
        {
            var pit = _quarns[i].Transform;
            pit.HasChanged = false;
            stamp.Position = new Vector3(pit.Position.X, pit.Position.Z, 0);
            stamp.LocalScale = new Vector3(pit.LocalScale.X, pit.LocalScale.Z, 0) * _quarns[i].QuarnScale;
            MakeQuarn2D(i + 1);
        }

        GenerateFloor3DMeshCollider();
    }

    public void GenerateFloor3DMeshCollider()
    {
        // A moving pit comes here in every step, so the mesh is made only once.
        if (_generatedMesh.Exists())
            _floor2DCollider.UpdateMesh(_generatedMesh, useBodyPosition: true, useBodyRotation: true);
        else
            _generatedMesh = _floor2DCollider.CreateMesh(useBodyPosition: true, useBodyRotation: true);
        _generatedMeshCollider.Mesh = _generatedMesh;
    }

    protected override void FixedUpdate()
    {
        if (!_isActivate)
            return;
        var hasChanged = false;
        foreach (var quarn in _quarns)
        {
            quarn.MarkGrowth();
            hasChanged |= quarn.Transform.HasChanged;
        }

        if (hasChanged)
            UpdateColliders();
    }

    protected override void OnDestroy() => DestroyNow(_generatedMesh);
}
