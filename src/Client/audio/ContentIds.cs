namespace AudioModule;

/// <summary>Ids of "music" rows.</summary>
public static class Music
{
    public const int None = 0;
    public const int TotalCount = 10;
}

/// <summary>Ids of "sound_groups" rows.</summary>
public static class SoundGroups
{
    public const int None = 0;
    public const int TotalCount = 27;
}
