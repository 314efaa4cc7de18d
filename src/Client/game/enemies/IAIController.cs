namespace QuarnGameBase;

/// <summary>The AI that controls a mob.</summary>
public interface IAIController
{
    void SetEnabled(bool enabled);

    void SetTarget(SceneObject? target);

    void SetHurt();

    void SetShouldExitCover();
}
