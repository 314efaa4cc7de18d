namespace ContentPacksModule;

public partial class ContentPackEntry
{
    public bool CheckLevel(int level) => Level >= level;
}
