/// <summary>Ids of the framework's "slots" rows. The game has its own in <see cref="QuarnGameContentSlots"/>.</summary>
public static class Slots
{
    public const int None = 0;
    public const int Skin = 3;
    public const int Hat = 5;
    public const int Body = 6;
    public const int TotalCount = 7;
}
