namespace SystemUI;

/// <summary>One warning on its way up the screen. It is used again for later ones.</summary>
public sealed class BroadcastMessageView(Label label) : IDisposable
{
    public readonly SceneObject sceneObject = label.SceneObject;
    public readonly Label messageText = label;
    public readonly Outline? outline = label.SceneObject.GetComponent<Outline>();
    public Sequence? movingSequence;

    /// <summary>It has to make room before its time.</summary>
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
