namespace QuarnGameBase;

/// <summary>What decides for a mob.</summary>
public interface IAIController
{
    void SetEnabled(bool enabled);

    void SetTarget(SceneObject? target);

    void SetHurt();

    void SetShouldExitCover();
}
