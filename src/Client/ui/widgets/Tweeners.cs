namespace UIModule;

/// <summary>Holds one set of running tweens; adding the next set kills the previous one without completing it.</summary>
public sealed class Tweeners : IDisposable
{
    private readonly List<Tween> current_ = [];

    public void Add(params Tween[] tweeners)
    {
        Kill();
        current_.AddRange(tweeners);
    }

    public void Kill()
    {
        foreach (var tween in current_)
            tween.Kill();
        current_.Clear();
    }

    public void Dispose() => Kill();
}
