namespace AnimationsModule;

/// <summary>Logs only while the developer switch "log" is on. Otherwise a call costs nothing: no string is built and no value is boxed.</summary>
internal static class AnimationLog
{
    public static void Write<T0>(string format, T0 value)
    {
        if (AnimationDeveloperSettings.log)
            Log.Info(format, value);
    }

    public static void Write<T0, T1>(string format, T0 value0, T1 value1)
    {
        if (AnimationDeveloperSettings.log)
            Log.Info(format, value0, value1);
    }

    public static void Write<T0, T1, T2>(string format, T0 value0, T1 value1, T2 value2)
    {
        if (AnimationDeveloperSettings.log)
            Log.Info(format, value0, value1, value2);
    }
}
