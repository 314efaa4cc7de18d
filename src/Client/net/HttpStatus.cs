namespace HttpNetwork;

public static class HttpStatus
{
    public const int SUCCESS = 0;
    public const int OK = 200;
    public const int STATUS_UNAUTHORIZED = 401;
    public const int NOT_FOUND = 404;
    public const int HTTP_DOUBLE_LOGIN = 409;
    public const int STATUS_GONE = 410;
    public const int INTERNAL_SERVER_ERROR = 500;
    public const int HTTP_STATUS_SERVICE_UNAVAILABLE = 503;
    public const int GATEWAY_TIMEOUT = 504;

    // These are the game server's own.
    public const int TIME_ACCURACY_OUT_OF_RANGE = 10007;
    public const int SHARED_LOGIC_RELOADING = 10011;
    public const int WWW_ERROR = 100500;

    public static bool IsSuccess(long code) => code is OK or SUCCESS;

    /// <summary>True for statuses that a retry would not change.</summary>
    public static bool NoRetryRequired(long code) =>
        code is STATUS_UNAUTHORIZED or NOT_FOUND or HTTP_DOUBLE_LOGIN or INTERNAL_SERVER_ERROR;

    /// <summary>True for a 404 outside release builds: during development the servers may lack something.</summary>
    public static bool IsFallback404(long code) => code == NOT_FOUND && !CompileConstants.RELEASE;

    public static bool IsHandled(long code) => code == STATUS_UNAUTHORIZED || IsFallback404(code);
}
