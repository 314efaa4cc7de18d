namespace UIModule;

public sealed class SliderGameSettingHierarchy : UIBaseHierarchy
{
    [Stored] public Image? icon = null;
    [Stored] public Label title = null!;
    [Stored] public Slider slider = null!;
}

public sealed class ToggleGameSettingHierarchy : UIBaseHierarchy
{
    [Stored] public Label title = null!;
    [Stored] public Toggle toggle = null!;
}

/// <summary>Two buttons in one place, one for each state.</summary>
public sealed class ToggledButtonsGameSettingHierarchy : UIBaseHierarchy
{
    [Stored] public Label title = null!;

    /// <summary>Shown while the setting is on; turns it off.</summary>
    [Stored] public Button activeButton = null!;

    /// <summary>Shown while the setting is off; turns it on.</summary>
    [Stored] public Button inactiveButton = null!;
}
