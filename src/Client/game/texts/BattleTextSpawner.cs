/// <summary>Shows the points that the pit gets, and its growth.</summary>
public sealed class BattleTextSpawner : Component
{
    private const float lifeSeconds = 3;

    [Stored] internal BattleText scoreBTTemplate = null!;
    [Stored] internal BattleText sizeUpBTemplate = null!;

    public void SpawnScoreText(int value) => SpawnBattleText(scoreBTTemplate, $"+{value}");

    public void SpawnSizeUpText() => SpawnBattleText(sizeUpBTemplate, "Size up");

    public void SpawnBattleText(BattleText template, string message)
    {
        var text = Instantiate(template, Transform);
        text.Setup(message, 1);
        text.Play();
        Destroy(text.SceneObject, lifeSeconds);
    }
}
