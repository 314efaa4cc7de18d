using UIModule;

namespace QuarnGameUI;

public sealed class BuildingProgressBarHierarchy : UIBaseHierarchy
{
    /// <summary>Inactive, and not in the container. A row of icon and number.</summary>
    [Stored] public ResourceWidgetHierarchy ResourceWidgetsTemplate = null!;
    [Stored] public Transform ResourceWidgetsContainer = null!;
    [Stored] public Slider ProgressBar = null!;
    [Stored] public Label SliderLabel = null!;
    [Stored] public PlateBar Plates = null!;
    [Stored] public MoneyPlate[] PlateLooks = [];

    /// <summary>All plates take this look, and the label this colour, while the cargo is full.</summary>
    [Stored] public Sprite FullPlate = null!;
    [Stored] public Color FullColor = Color.White;

    /// <summary>Of label and plates.</summary>
    [Stored] public Jolt Jolt = null!;
}

/// <summary>How the part of the cargo looks that one money takes.</summary>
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
    /// <summary>Inactive until there is something to say.</summary>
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

    /// <summary>Fills its row, but for the room of a clock while one is shown.</summary>
    [Stored] public RectTransform Sheet = null!;
    [Stored] public float clockRoom = 0;
}

public sealed class SettingsWidgetHierarchy : UIBaseHierarchy
{
    [Stored] public Button SettingsButton = null!;
}
