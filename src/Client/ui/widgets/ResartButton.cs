namespace UIModule;

/// <summary>A developer button that restarts the whole game.</summary>
public sealed class ResartButton : Component
{
    private const string FirstScene = "Awake";

    [Stored] internal Button _button = null!;

    protected override void Awake() => _button.Clicked += Restart;

    private static void Restart()
    {
        Scenes.Load(FirstScene, SceneLoadMode.Single);
        Time.Scale = 1;
    }
}
