using QuarnBuildingModule;
using UIModule;

namespace ObjectsInteractionsModule;

/// <summary>A place that reacts when the pit stands on it. <see cref="UIBaseHierarchy.Object"/> is what is seen, and hidden while the place waits.</summary>
[Placeholder("scene components")]
public sealed class ObjectInteractionComponent : UIBaseHierarchy
{
    [Stored] public int EntryId = 0;
    [Stored] public Transform[] SpawnPoints = [];
    [Stored] public InteractiveZone[] InteractiveZones = [];
    [Stored] public Label? PriceLabel = null;
    [Stored] public Label? NameLabel = null;
    [Stored] public Image? Icon = null;
    [Stored] public RectTransform? CornersHolder = null;
    [Stored] public SceneObject[] ObjectsToActivate = [];
    [Stored] public SceneObject[] ObjectsToDeactivate = [];

    /// <summary>These have to be completed first.</summary>
    [Stored] public ObjectInteractionComponent[] BlockerObjects = [];
    [Stored] public SceneObject? NpcInteractionAnchor = null;
    [Stored] public SceneObject? ProductionItemAnchor = null;
    [Stored] public Transform? FirstMobsSpawnAnchor = null;
    [Stored] public SceneObject? Content = null;
    [Stored] public SceneObject? RegularContent = null;
    [Stored] public Transform? LoockPoint = null;
    [Stored] public InteractiveObjectsTypesEnum Type = InteractiveObjectsTypesEnum.Building;
    [Stored] public int UpgradableObjectId = 0;
    [Stored] public SceneObject? AdditionalObject = null;
    [Stored] public BuildingComponent? Building = null;

    /// <summary>Never activated by its blockers.</summary>
    [Stored] public bool Locked = false;
}
