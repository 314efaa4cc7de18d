/// <summary>Sort values for <see cref="ScenesManager.OnSceneLoaded"/>. Each step may rely on those before it.</summary>
public static class SceneLoadedOrder
{
    /// <summary>Before the pit, which takes the camera's distance for the one that it starts with.</summary>
    public const int Camera = 10;
    public const int Pit = 20;
    public const int Base = 30;
    public const int Pointers = 40;
    public const int Mobs = 50;
}
