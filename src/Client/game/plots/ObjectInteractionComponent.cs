using System.Numerics;
using QuarnBuildingModule;
using UIModule;

namespace ObjectsInteractionsModule;

/// <summary>A place that reacts when the pit stands on it. <see cref="UIBaseHierarchy.Object"/> is what is seen, and hidden while the place waits.</summary>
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

    /// <summary>One plate for each unit of the price.</summary>
    [Stored] public PriceRing? PriceRing = null;

    /// <summary>Where its marker hangs; without it, at its middle.</summary>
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

    /// <summary>The view grows out of nothing, a little too far, and settles.</summary>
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
