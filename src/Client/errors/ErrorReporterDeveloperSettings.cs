namespace ExceptionsModule;

[DeveloperSettings(1000)]
public static class ErrorReporterDeveloperSettings
{
    /// <summary>The editor shows and uploads errors, too.</summary>
    public static bool reportErrorsInEditor;
}
