/// <summary>
/// What describes this build: platform, configuration, content environment. Set here and nowhere else.
/// Properties rather than constants, so that code for other platforms still compiles, and tests can try it.
/// </summary>
public static class CompileConstants
{
    public const string PLATFORM_WIN = "WIN";
    public const string PLATFORM_OSX = "OSX";
    public const string PLATFORM_ANDROID = "ANDROID";
    public const string PLATFORM_IOS = "IOS";
    public const string PLATFORM_LINUX = "LINUX";

#if RELEASE
    private const bool IsRelease = true;
#else
    private const bool IsRelease = false;
#endif

    public static bool EDITOR { get; internal set; }
    public static bool ANDROID { get; internal set; }
    public static bool IOS { get; internal set; }
    public static bool CLIENT { get; internal set; } = true;
    public static bool SRV_DIFF { get; internal set; }
    public static bool MOBILE { get; internal set; }
    public static bool STANDALONE { get; internal set; } = true;
    public static bool XSOLLA { get; internal set; } = true;

    public static string EXTENSION_WIN { get; internal set; } = ".exe";
    public static string EXTENSION_OSX { get; internal set; } = ".app";
    public static string EXTENSION_ANDROID { get; internal set; } = ".apk";
    public static string EXTENSION_ANDROID_AAB { get; internal set; } = ".aab";

    public static string BUNDLE_TYPE_STANDALONE { get; internal set; } = "standalone";
    public static string BUNDLE_TYPE_ANDROID { get; internal set; } = "android_atc";
    public static string BUNDLE_TYPE_IOS { get; internal set; } = "ios";

    public static string WIN_BUNDLE_IDENTIFIER { get; internal set; } = "game.quarn.client";

    public static bool DEVELOP { get; internal set; }
    public static string PLATFORM { get; internal set; } =
        OperatingSystem.IsWindows() ? PLATFORM_WIN : OperatingSystem.IsMacOS() ? PLATFORM_OSX : PLATFORM_LINUX;
    public static string BUNDLE_TYPE { get; internal set; } = BUNDLE_TYPE_STANDALONE;
    public static string EXTENSION { get; internal set; } =
        OperatingSystem.IsWindows() ? EXTENSION_WIN : OperatingSystem.IsMacOS() ? EXTENSION_OSX : "";
    public static bool PLATFORM_IS_OSX { get; internal set; } = OperatingSystem.IsMacOS();
    public static bool PLATFORM_IS_WIN { get; internal set; } = OperatingSystem.IsWindows();

    public static string CONTENT_TEST { get; internal set; } = "Test";
    public static string CONTENT_PRE { get; internal set; } = "Pre";
    public static string CONTENT_DEV { get; internal set; } = "Dev";
    public static string CONTENT_EXP { get; internal set; } = "Exp";
    public static string CONTENT_RELEASE { get; internal set; } = "Prod";
    public static string CONTENT_LOCAL { get; internal set; } = "Local";
    public static string CONTENT_TYPE { get; internal set; } = CONTENT_RELEASE;
    public static bool CONTENT_IS_TEST { get; internal set; }
    public static bool CONTENT_IS_PRE { get; internal set; }
    public static bool CONTENT_IS_RELEASE { get; internal set; } = true;
    public static bool CONTENT_IS_LOCAL { get; internal set; }
    public static bool CONTENT_IS_DEV { get; internal set; }
    public static bool CONTENT_IS_EXP { get; internal set; }

    public static bool RELEASE { get; internal set; } = IsRelease;
    public static bool RETAIL { get; internal set; } = IsRelease;

    public static bool SEND_LOGS_ON_UDP_EXCEPTIONS { get; internal set; }
    public static bool DEPLOY_PROTOBUFF { get; internal set; }
    public static bool PREVENT_ICON_BUNDLE_LOAD { get; internal set; }
    public static bool DEPLOY_AMF_SERIALIZER { get; internal set; }
}
