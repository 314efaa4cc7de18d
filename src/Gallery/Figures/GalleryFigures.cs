/*
 * Loads a level scene, strips it down to ground and buildings, and sets eight figures with
 * behaviour trees among them, under control of the keyboard. Build only queues the load; Populate
 * runs as its callback and fills the camera, the overlay and, last, the list of figures. Update
 * and LateUpdate therefore take an empty list to mean that nothing is set up yet. Update turns
 * keys into state, and LateUpdate turns that state into the overlay's paths and the camera's aim.
 */
using System.Numerics;
using ObjectsInteractionsModule;
using ObrelEngine.Infrastructure;
using QuarnBuildingModule;
using QuarnGameContent;

namespace Quarn.Gallery;

/// <summary>
/// Enemies, put together from their bundles, between the buildings of the third level. Six walk to and fro, strike and rest;
/// one patrols with teleports, and one dashes.
/// </summary>
public sealed class GalleryFigures : GameGallery
{
    /// <summary>How many of the figures, from the first on, walk the rounds.</summary>
    public const int WalkerCount = 6;

    private const int LevelId = 3;
    private const float BlockRadius = 1.1f;

    private readonly List<GalleryFigure> figures = [];
    private Camera main = null!;
    private WaysPicture ways = null!;
    private SceneObject? block;
    private int chosen;
    private bool isClose;

    public IReadOnlyList<GalleryFigure> Figures => figures;

    /// <summary>
    /// TrueForAll holds for an empty list, so the count is needed to stay unready until Populate
    /// has run. A rebuild makes this false again while the new view loads.
    /// </summary>
    public override bool IsReady => figures.Count > 0 && figures.TrueForAll(static figure => figure.Agent.Exists());

    public override int PictureFrame => 150;

    protected override void Build(Context context)
    {
        var queue = new TaskQueue("Gallery") { context = context };
        context.GetSharedObject<ScenesManager>().LoadScene(context.content!.Get<QuarnLevelsEntry>(LevelId), queue, () => Populate(context));
        queue.Start();
    }

    protected override void Update()
    {
        if (figures.Count == 0)
            return;
        ways.IsShown ^= Input.KeyWentDown(KeyCode.M);
        isClose ^= Input.KeyWentDown(KeyCode.C);
        // Swaps 1 and 0, so the second press resumes at normal speed.
        if (Input.KeyWentDown(KeyCode.P))
            Time.Scale = 1 - Time.Scale;
        if (Input.KeyWentDown(KeyCode.N))
            chosen = (chosen + 1) % figures.Count;
        if (Input.KeyWentDown(KeyCode.H))
            figures.ForEach(static figure => figure.Strike());
        if (Input.KeyWentDown(KeyCode.B))
            SwitchBlock();
        if (Input.KeyWentDown(KeyCode.R))
            figures[chosen].Rebuild();
    }

    protected override void LateUpdate()
    {
        if (figures.Count == 0)
            return;
        ways.Follow(figures);
        // The close view follows the chosen figure, aimed half a unit above its place. The wide
        // view stays fixed and uses the larger value, 45, when the screen is upright.
        if (isClose)
            Stage.Aim(main, figures[chosen].Place + Vector3.UnitY * 0.5f, 9);
        else
            Stage.Aim(main, new Vector3(0, 0, 0.5f), Screen.Width < Screen.Height ? 45 : 33);
    }

    protected override void OnGui()
    {
        using var area = Gui.Area(new Rect(16, 16, Math.Min(Screen.Width - 32, 440), 70));
        Gui.Label("M mesh and ways   P pause   H strike   C close view");
        Gui.Label("N next figure   B block its way   R rebuild it");
    }

    protected override void OnDestroy() => figures.ForEach(static figure => figure.Dispose());

    private static List<T> FindAll<T>() where T : Component
    {
        var found = new List<T>();
        Scenes.FindAll(found);
        return found;
    }

    /// <summary>Hides all but the ground and the buildings, which stand at their highest grades.</summary>
    private static void ClearLevel()
    {
        // The three searches finish before the first object is switched off, so hiding one cannot
        // affect what is found.
        foreach (var thing in (Component[])[.. FindAll<PlayerQuarn>(), .. FindAll<ResourceItem>(), .. FindAll<ObjectInteractionComponent>()])
            thing.SceneObject.SetActive(false);
        FindAll<Camera>().ForEach(camera => camera.Enabled = false);
        foreach (var building in FindAll<BuildingComponent>())
        {
            Array.ForEach(building.ObjectsToDeactivate, foundation => foundation.SetActive(false));
            // Grades are handled in order, so a part listed both in an earlier grade and in the
            // last one ends up active.
            foreach (var grade in building.GradesObjects)
                Array.ForEach(grade.ObjectsToActivate, part => part.SetActive(grade == building.GradesObjects[^1]));
        }
    }

    private void Populate(Context context)
    {
        // Must come before AddCamera, because ClearLevel disables every camera it finds.
        ClearLevel();
        main = Stage.AddCamera(default, 45);
        ways = new WaysPicture(Scenes.FindFirst<NavMeshSurface>()!.Data!);
        QuarnMobsEntry[] kinds = [.. context.content!.GetMap<QuarnMobsEntry>().Values];
        // The integer division gives sizes in pairs: 0.8, 0.8, 1, 1, 1.2, 1.2. GalleryFigure wraps
        // the start index at its eight points, so 0, 3, 6, 9, 12, 15 become 0, 3, 6, 1, 4, 7. The
        // two figures below take the points left over, 5 and 2, and no two start at the same
        // place.
        for (int i = 0; i < WalkerCount; i++)
            figures.Add(new GalleryFigure(context, kinds[i % kinds.Length], GalleryTrees.Rounds, size: 0.8f + 0.2f * (i / 2), firstPoint: i * 3));
        figures.Add(new GalleryFigure(context, kinds[0], GalleryTrees.Patrol, size: 0.8f, firstPoint: 5));
        figures.Add(new GalleryFigure(context, kinds[0], GalleryTrees.Dash, size: 1, firstPoint: 2));
    }

    /// <summary>Toggles an obstacle on the selected figure's path.</summary>
    private void SwitchBlock()
    {
        // The field keeps its reference after Destroy, so Exists decides whether a block still
        // stands.
        if (block.Exists())
        {
            Destroy(block);
            return;
        }

        block = new SceneObject("Block");
        // Three units along the path, or at its end if that is nearer; without an agent or
        // corners, the figure's own place.
        block.Transform.Position = figures[chosen].PlaceAhead(3);
        block.AddComponent<NavMeshObstacle>(obstacle => (obstacle.Radius, obstacle.StationarySeconds) = (BlockRadius, 0.1f));
        var shown = block.AddComponent<MeshRenderer>();
        shown.SharedMaterials = [new Material(Shader.Find("Mobile/Diffuse")!)];
        shown.ReceivesShadows = false;
        // The wide disc has the obstacle's radius, so the picture shows the blocked ground.
        shown.Mesh = new PlateMesh().Add(PlateMesh.Disc(BlockRadius), 0, 0.3f, Palette.Ember).Add(PlateMesh.Disc(BlockRadius * 0.7f), 0.3f, 0.6f, Palette.Ember).ToMesh("Block");
    }
}
