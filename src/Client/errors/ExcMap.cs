/// <summary>Keys of error reports. Each is also the title of its row in the table "exceptions".</summary>
public static class ExcMap
{
    /// <summary>
    /// Each value equals its constant's name, so renaming a constant changes the key. The row is
    /// then no longer found unless its title in the table changes too, because FindByTitle compares
    /// the exact text.
    /// </summary>
    public const string CONTENT_CORRUPT_GRAPHICS = nameof(CONTENT_CORRUPT_GRAPHICS);
    public const string CONTENT_MISSING_DATA = nameof(CONTENT_MISSING_DATA);
    public const string FREE_SPACE_ERROR = nameof(FREE_SPACE_ERROR);
    public const string HTTP_CONNECTION_TIME_MAXED_OUT = nameof(HTTP_CONNECTION_TIME_MAXED_OUT);
    public const string HTTP_UNABLE_TO_DOWNLOAD_FILE = nameof(HTTP_UNABLE_TO_DOWNLOAD_FILE);
    public const string IO_DETAILED_EXCEPTION = nameof(IO_DETAILED_EXCEPTION);
    public const string MINOR_RUNTIME_ERROR = nameof(MINOR_RUNTIME_ERROR);
    public const string OUT_OF_MEMORY = nameof(OUT_OF_MEMORY);
    public const string PAYMENT_FAILURE_HIDDEN = nameof(PAYMENT_FAILURE_HIDDEN);
    /// <summary>
    /// ExceptionsFilter reports a cycle of redirects under this key.
    /// </summary>
    public const string RUNTIME_ERROR = nameof(RUNTIME_ERROR);
    /// <summary>
    /// The name does not set the severity: GetLogType takes it from the row, and while no row is
    /// found, even this key is logged as an error.
    /// </summary>
    public const string RUNTIME_WARNING = nameof(RUNTIME_WARNING);
    public const string SAFE_INVOKE_ERROR = nameof(SAFE_INVOKE_ERROR);
    public const string SHARED_OBJECT_ERROR = nameof(SHARED_OBJECT_ERROR);
    public const string STORE_INAPPS_NOT_LOADED = nameof(STORE_INAPPS_NOT_LOADED);
    public const string STORE_INAPPS_PF_MISMATCH = nameof(STORE_INAPPS_PF_MISMATCH);
    public const string STORE_INITIALIZATION_FAILURE = nameof(STORE_INITIALIZATION_FAILURE);
    public const string STORE_INITIALIZATION_FAILURE_HIDDEN = nameof(STORE_INITIALIZATION_FAILURE_HIDDEN);
    public const string STORE_INITIALIZATION_FAILURE_NOINFO = nameof(STORE_INITIALIZATION_FAILURE_NOINFO);
    public const string STORE_INITIALIZATION_FAILURE_REASON = nameof(STORE_INITIALIZATION_FAILURE_REASON);
    public const string TASK_ERROR = nameof(TASK_ERROR);
    public const string UNABLE_TO_CHECK_VERSION = nameof(UNABLE_TO_CHECK_VERSION);
    public const string UNHANDLED_ENGINE_ERROR = nameof(UNHANDLED_ENGINE_ERROR);
    public const string UNHANDLED_ENGINE_WARNING = nameof(UNHANDLED_ENGINE_WARNING);
    /// <summary>
    /// ErrorSender compares with this key to let a player's own report through at once, even if
    /// another upload started less than 15 seconds before.
    /// </summary>
    public const string USER_REPORT_ISSUE = nameof(USER_REPORT_ISSUE);
}
