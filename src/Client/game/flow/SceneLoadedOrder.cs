/// <summary>Sort values for <see cref="ScenesManager.OnSceneLoaded"/>. Each step may rely on those before it.</summary>
public static class SceneLoadedOrder
{
    /// <summary>Before the pit, which reads the camera's distance as its starting distance.</summary>
    public const int Camera = 10;
    public const int Pit = 20;
    public const int Base = 30;
    public const int Pointers = 40;
    public const int Mobs = 50;
}
