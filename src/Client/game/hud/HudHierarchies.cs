using UIModule;

namespace QuarnGameUI;

public sealed class BuildingProgressBarHierarchy : UIBaseHierarchy
{
    /// <summary>The template of one counter: a row of icon and number. It is inactive, and not in the container.</summary>
    [Stored] public ResourceWidgetHierarchy ResourceWidgetsTemplate = null!;
    [Stored] public Transform ResourceWidgetsContainer = null!;
    [Stored] public Slider ProgressBar = null!;
    [Stored] public Label SliderLabel = null!;
    [Stored] public PlateBar Plates = null!;
    [Stored] public MoneyPlate[] PlateLooks = [];

    /// <summary>The sprite of all plates while the cargo is full. The label then takes <see cref="FullColor"/>.</summary>
    [Stored] public Sprite FullPlate = null!;
    [Stored] public Color FullColor = Color.White;

    /// <summary>Shakes the label and the plates.</summary>
    [Stored] public Jolt Jolt = null!;
}

/// <summary>The plate sprite for one currency's part of the cargo bar.</summary>
public sealed class MoneyPlate
{
    [Stored] public int money = 0;
    [Stored] public Sprite look = null!;
}

public sealed class DefencePhaseWidgetsHierarchy : UIBaseHierarchy
{
    [Stored] public Label TimerLabel = null!;
    [Stored] public SceneObject TimerObject = null!;
}

public sealed class DefenceStageTimeLeftWidgetHierarchy : UIBaseHierarchy
{
    [Stored] public Label MessageLabel = null!;
    [Stored] public Label TimerLabel = null!;
}

public sealed class MessagesWidgetHierarchy : UIBaseHierarchy
{
    /// <summary>The message box; inactive until there is a message.</summary>
    [Stored] public Transform Content = null!;
    [Stored] public Label MessageText = null!;
}

public sealed class MoneyWidgetHierarchy : UIBaseHierarchy
{
    [Stored] public ResourceWidgetHierarchy ResourceWidget = null!;
}

public sealed class PlayerBaseHealthBarWidgetHierarchy : UIBaseHierarchy
{
    [Stored] public Image Line = null!;
    [Stored] public Image Icon = null!;
    [Stored] public BaseAlarm Alarm = null!;
}

public sealed class QuestPanelHerarchy : UIBaseHierarchy
{
    [Stored] public Label Label = null!;
    [Stored] public Label Description = null!;

    /// <summary>The panel's sheet. It fills its row, leaving room for a countdown while one is shown.</summary>
    [Stored] public RectTransform Sheet = null!;
    [Stored] public float clockRoom = 0;
}

public sealed class SettingsWidgetHierarchy : UIBaseHierarchy
{
    [Stored] public Button SettingsButton = null!;
}
