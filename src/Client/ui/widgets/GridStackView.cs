using System.Numerics;

namespace UIModule;

/// <summary>Stacks copies of a template in a grid and shows a fraction of them: row by row, and layer upon layer.</summary>
public sealed class GridStackView : Component
{
    [Stored] public SceneObject template = null!;

    /// <summary>Cells along each axis, in whole numbers.</summary>
    [Stored] public Vector3 size = Vector3.One;
    [Stored] public Vector3 padding = default;

    /// <summary>The position of the first cell.</summary>
    [Stored] public Vector3 offset = default;

    /// <summary>The fraction of the cells that is shown, from 0 to 1.</summary>
    [Stored] public float progress = 0;

    /// <summary>Spaces the cells by the template's size plus {padding}.</summary>
    [Stored] public bool useBounds = true;

    private readonly List<SceneObject> objects_ = [];
    private SceneObject? lastTemplate_;
    private bool dirty_;
    private int lastCount_;

    /// <summary>How many cells the last build shows.</summary>
    public int GetCount() => lastCount_;

    public void Build()
    {
        dirty_ = false;
        if (!ReferenceEquals(template, lastTemplate_))
            Clear();

        var spacing = padding;
        if (useBounds && template.GetComponentInChildren<Renderer>(includeInactive: true) is { } renderer)
            spacing += renderer.Bounds.Size;
        var (width, height, depth) = ((int)size.X, (int)size.Y, (int)size.Z);
        var cells = width * height * depth;
        lastCount_ = progress > 0 ? Math.Clamp((int)MathF.Round(progress * cells), 0, cells) : 0;

        for (var i = 0; i < Math.Max(lastCount_, objects_.Count); i++)
        {
            if (i == objects_.Count)
                objects_.Add(EngineObject.Instantiate(template, Transform));
            objects_[i].SetActive(i < lastCount_);
            if (i >= lastCount_)
                continue;
            var cell = new Vector3(i / depth % width, i / (depth * width), i % depth);
            objects_[i].Transform.LocalPosition = spacing * cell + offset;
            objects_[i].Transform.LocalRotation = Quaternion.Identity;
        }
    }

    public void Clear()
    {
        foreach (var copy in objects_)
            EngineObject.DestroyNow(copy);
        objects_.Clear();
        lastTemplate_ = template;
    }

    protected override void OnValidate() => dirty_ = true;

    protected override void Update()
    {
        if (dirty_)
            Build();
    }
}
