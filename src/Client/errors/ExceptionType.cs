namespace ExceptionsModule;

/// <summary>The severity of an error report: the column "type" of the table "exceptions".</summary>
public static class ExceptionType
{
    public const int Error = 0;
    public const int Critical = 1;
    public const int Warning = 2;
    public const int Info = 3;
}

/// <summary>How a report is shown to the player: the column "view_mode". At 0 only critical ones are shown.</summary>
public static class ExceptionViewType
{
    public const int FloatingMessage = 1;
    public const int SideMessage = 2;
    public const int Window = 3;
    public const int MaintenanceWindow = 4;
}
