public sealed class ContentPacksManager : SharedObject
{
    public void TryActivate(int currentLevel)
    {
    }
}
