namespace Purchasing;

/// <summary>
/// A flag that is set from the start of a purchase to the store's next response, and kept across restarts. When the store fails to start, every
/// player is told so; one whose game ended during a purchase is told the store's own reason instead.
/// </summary>
public static class ShowInitializationErrors
{
    private const string PreferenceKey = "NotifyPlayerAboutStoreErrors";

    public static bool Flag
    {
        get => Preferences.GetInt(PreferenceKey) == 1;
        set
        {
            if (value == Flag)
                return;

            // At once: the flag is there for the case that the process is killed in the next moment.
            Preferences.SetInt(PreferenceKey, value ? 1 : 0);
            Preferences.Save();
        }
    }

    /// <summary>Reports a warning when the flag has the other value.</summary>
    public static void ShouldBe(bool value)
    {
        if (Flag != value)
            StoreReports.Report(ExcMap.RUNTIME_WARNING, "ShowPlayerPurchasingPluginErrors.Flag == " + Flag);
    }
}
