namespace SystemUI;

/// <summary>The view of one warning that floats up the screen. Views are pooled.</summary>
public sealed class BroadcastMessageView(Label label) : IDisposable
{
    public readonly SceneObject sceneObject = label.SceneObject;
    public readonly Label messageText = label;
    public readonly Outline? outline = label.SceneObject.GetComponent<Outline>();
    public Sequence? movingSequence;

    /// <summary>True when its animation is being completed early, to make room for a newer warning.</summary>
    public bool IsCompleeting { get; private set; }

    public void Reset() => IsCompleeting = false;

    public void CompleteAnimation()
    {
        IsCompleeting = true;
        movingSequence?.Complete();
    }

    public void Dispose()
    {
        movingSequence?.Kill();
        movingSequence = null;
    }
}
