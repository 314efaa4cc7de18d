/// <summary>Spawns the floating texts for the pit's points and its growth.</summary>
public sealed class BattleTextSpawner : Component
{
    private const float LifeSeconds = 3;

    [Stored] internal BattleText scoreBTTemplate = null!;
    [Stored] internal BattleText sizeUpBTemplate = null!;

    private bool mirrorsNext_;

    /// <summary>Shows points, alternately on either side of the pit, so that points which come together can be read.</summary>
    public void SpawnScoreText(int value)
    {
        var text = SpawnBattleText(scoreBTTemplate, $"+{value}").Transform;
        if (mirrorsNext_)
            text.LocalPosition = text.LocalPosition with { X = -text.LocalPosition.X };
        mirrorsNext_ = !mirrorsNext_;
    }

    public void SpawnSizeUpText() => SpawnBattleText(sizeUpBTemplate, Localisation.Get("Quarn_SizeUp"));

    public BattleText SpawnBattleText(BattleText template, string message)
    {
        var text = Instantiate(template, Transform);
        text.Setup(message, 1);
        text.Play();
        Destroy(text.SceneObject, LifeSeconds);
        return text;
    }
}
