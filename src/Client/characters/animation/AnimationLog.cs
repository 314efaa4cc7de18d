namespace AnimationsModule;

/// <summary>Lines of the developer switch "log". While it is off, they cost nothing: no text is made and no value boxed.</summary>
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
