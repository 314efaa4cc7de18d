/// <summary>What the "file_download" event tells of a file.</summary>
public static class ContentPackFileStatus
{
    public const int StartBackground = 1;
    public const int StartUrgent = 2;
    public const int Complete = 3;
}
