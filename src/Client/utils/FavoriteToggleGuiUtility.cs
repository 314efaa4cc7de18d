/// <summary>Draws the star that marks an entry of a developer menu as a favourite.</summary>
public static class FavoriteToggleGuiUtility
{
    private static readonly IPrefs prefs_ = new RuntimePlayerPrefs();

    /// <param name="prefs">Where the mark is kept; without it, among the preferences of this device.</param>
    public static void RenderFavoriteToggle(IFavoriteItem field, GuiStyle style, int width, IPrefs? prefs = null)
    {
        // Every star looks alike, so each needs a name of its own.
        using var id = Gui.Id(field.FavoriteKey);
        if (!Gui.Button(field.FavoriteValue ? "★" : "☆", style, width))
            return;

        prefs ??= prefs_;
        field.FavoriteValue = !field.FavoriteValue;
        if (field.FavoriteValue)
            prefs.SetInt(field.FavoriteKey, 1);
        else
            prefs.DeleteKey(field.FavoriteKey);
    }

    public static void LoadFavoriteValue(IFavoriteItem field, IPrefs? prefs = null) =>
        field.FavoriteValue = (prefs ?? prefs_).HasKey(field.FavoriteKey);
}
