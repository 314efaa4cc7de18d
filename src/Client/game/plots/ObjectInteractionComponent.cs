using System.Numerics;
using QuarnBuildingModule;
using UIModule;

namespace ObjectsInteractionsModule;

/// <summary>
/// A place that reacts when the pit stands on it. <see cref="UIBaseHierarchy.Object"/> is its visible part, which is hidden while the place is
/// pending.
/// </summary>
public class ObjectInteractionComponent : UIBaseHierarchy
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

    /// <summary>The objects that must be completed before this one is activated.</summary>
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

    /// <summary>When true, completing its blockers does not activate it.</summary>
    [Stored] public bool Locked = false;

    /// <summary>One plate for each unit of the price.</summary>
    [Stored] public PriceRing? PriceRing = null;

    /// <summary>The position of its marker. When null, the object's own position is used.</summary>
    [Stored] public Transform? MarkerAnchor = null;

    public void SetupZones()
    {
        for (var i = 0; i < InteractiveZones.Length; i++)
        {
            var zone = InteractiveZones[i];
            (zone.InteractionComponent, zone.index_, zone.Id) = (this, i, (EntryId, i));
        }
    }

    public void SetUpgradableObjectId(int id) => UpgradableObjectId = id;

    public void HideView() => SetActive(false);

    /// <summary>Shows the view with a pop: it scales up from zero, overshoots and settles.</summary>
    public void ShowView()
    {
        if (!Object.Exists())
            return;
        var view = Object.Transform;
        Object.SetActive(true);
        Tween.KillTarget(view);
        view.LocalScale = Vector3.Zero;
        new Sequence(view).Append(view.ScaleTo(1.2f, 0.7f)).Append(view.ScaleTo(1, 0.3f));
    }
}
