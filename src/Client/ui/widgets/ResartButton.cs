namespace UIModule;

/// <summary>Starts the whole game anew. For developers.</summary>
public sealed class ResartButton : Component
{
    private const string firstScene = "Awake";

    [Stored] private Button _button = null!;

    protected override void Awake() => _button.Clicked += Restart;

    private static void Restart()
    {
        Scenes.Load(firstScene, SceneLoadMode.Single);
        Time.Scale = 1;
    }
}
