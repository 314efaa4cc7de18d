/*
 * Pins the order in which the engine calls component callbacks when objects are created, switched,
 * updated and destroyed. The tests give objects a Diary, which writes its name and the callback
 * into one static list, and then drive the headless host frame by frame. Expect compares the list
 * with an exact sequence and empties it, so a check covers just what happened since the one
 * before. Hooks in Diary let a test create, destroy or throw from inside a callback, where the
 * order is hardest to keep.
 */
namespace Quarn.Engine.Tests.Objects;

public sealed class LifecycleTests : IDisposable
{
    private readonly HeadlessHost host = TestHost.Start();

    /// <summary>
    /// xUnit makes a new instance for each test but the list is static, so lines of an earlier test
    /// would otherwise show up in the first Expect.
    /// </summary>
    public LifecycleTests() => Diary.Lines.Clear();

    public void Dispose() => host.Dispose();

    [Fact]
    public void CallbacksComeInCreationOrderAndNothingUpdatesBeforeItsStart()
    {
        var a = new SceneObject("a");
        a.AddComponent<Diary>();
        var b = new SceneObject("b", a.Transform);
        b.AddComponent<Diary>();
        Expect("a Awake", "a OnEnable", "b Awake", "b OnEnable");

        // Both Starts come before the first Update: Start is a pass of its own over the objects,
        // not a prelude to each object's Update.
        host.Step();
        Expect("a Start", "b Start", "a Update", "b Update");

        // The switch reaches b through the hierarchy, and its callbacks come at once, without a
        // step. Switching on again repeats OnEnable but neither Awake nor Start.
        a.SetActive(false);
        Expect("a OnDisable", "b OnDisable");

        a.SetActive(true);
        host.Step();
        Expect("a OnEnable", "b OnEnable", "a Update", "b Update");

        // Destroy only marks: the list is still empty right after it, the next step updates both
        // once more, and then both are disabled before the first OnDestroy.
        EngineObject.Destroy(a);
        Expect();
        host.Step();
        Expect("a Update", "b Update", "a OnDisable", "b OnDisable", "a OnDestroy", "b OnDestroy");
    }

    [Fact]
    public void InactiveObjectsSleepUntilTheirFirstActivation()
    {
        var parent = new SceneObject("parent");
        parent.SetActive(false);
        var child = new SceneObject("child", parent.Transform);
        child.AddComponent<Diary>();
        var never = new SceneObject("never", parent.Transform);
        // Its own switch is off, so activating the parent does not wake it. Having never been
        // awake, it gets no OnDisable or OnDestroy either when the parent is destroyed.
        never.SetActive(false);
        never.AddComponent<Diary>();
        host.Step();
        Expect();

        parent.SetActive(true);
        Expect("child Awake", "child OnEnable");
        EngineObject.DestroyNow(parent);
        Expect("child OnDisable", "child OnDestroy");
    }

    [Fact]
    public void AComponentMadeInUpdateStartsInTheNextFrame()
    {
        var parent = new SceneObject("parent");
        Diary first = parent.AddComponent<Diary>();
        first.InUpdate = () => new SceneObject("late").AddComponent<Diary>();
        host.Step();
        Expect("parent Awake", "parent OnEnable", "parent Start", "parent Update", "late Awake", "late OnEnable");
        // Without this the second step would create another "late" object and add its lines.
        first.InUpdate = null;
        host.Step();
        Expect("late Start", "parent Update", "late Update");
    }

    [Fact]
    public void ADestroyedNeighbourIsSkippedInTheSameFrame()
    {
        Diary first = new SceneObject("first").AddComponent<Diary>();
        var second = new SceneObject("second");
        second.AddComponent<Diary>();
        host.Step();
        Diary.Lines.Clear();

        // Runs while the frame's updates are under way, and second's turn would come next; the
        // missing "second Update" is the point of the test.
        first.InUpdate = () => EngineObject.DestroyNow(second);
        host.Step();
        Expect("first Update", "second OnDisable", "second OnDestroy");
    }

    [Fact]
    public void AThrowingCallbackIsReportedWithItsObjectAndTheOthersGoOn()
    {
        Diary first = new SceneObject("first").AddComponent<Diary>();
        new SceneObject("second").AddComponent<Diary>();
        first.InUpdate = () => throw new InvalidOperationException("broken");
        host.Step();
        Assert.Contains("second Update", Diary.Lines);
        Assert.Contains(EngineConsole.RecentLines(), line => line.Kind == LogKind.Exception && line.Text.Contains("broken") && line.Text.Contains("first"));
    }

    [Fact]
    public void DestroyedObjectsKeepNameAndOwnStateButRefuseTheEngine()
    {
        Diary diary = new SceneObject("gone").AddComponent<Diary>();
        object held = diary;
        EngineObject.DestroyNow(diary.SceneObject);
        // The component has already ended with its object, so this call and the next must pass
        // without an exception.
        EngineObject.DestroyNow(diary);
        EngineObject.Destroy(diary);

        Assert.False(diary.Exists());
        Assert.Null(diary.OrNone());
        Assert.False(EngineObjects.IsAlive(held));
        Assert.Equal("gone", diary.Name);
        diary.InUpdate = null;
        Assert.Contains("gone", Assert.Throws<InvalidOperationException>(() => diary.SceneObject).Message);
    }

    [Fact]
    public void ObjectsThatDestroyEachOtherEndOnce()
    {
        var parent = new SceneObject("parent");
        parent.AddComponent<Diary>();
        Diary child = new SceneObject("child", parent.Transform).AddComponent<Diary>();
        Diary.Lines.Clear();
        // The hook runs before child notes its own OnDestroy, so the parent's whole end is nested
        // in it and stands earlier in the list. The repeated call for child must neither recurse
        // nor add a second line.
        child.InDestroy = () =>
        {
            EngineObject.DestroyNow(child);
            EngineObject.DestroyNow(parent);
        };
        EngineObject.DestroyNow(child.SceneObject);
        Expect("child OnDisable", "parent OnDisable", "parent OnDestroy", "child OnDestroy");
        Assert.False(parent.Exists());
        Assert.False(child.Exists());
    }

    private static void Expect(params string[] lines)
    {
        Assert.Equal(lines, Diary.Lines);
        Diary.Lines.Clear();
    }

    private sealed class Diary : Component
    {
        public static readonly List<string> Lines = [];

        public Action? InUpdate { get; set; }

        public Action? InDestroy { get; set; }

        protected internal override void Awake() => Note("Awake");

        protected internal override void OnEnable() => Note("OnEnable");

        protected internal override void Start() => Note("Start");

        protected internal override void Update()
        {
            // Noted before the hook, so the line is there even if the hook throws, and whatever
            // the hook causes comes after it.
            Note("Update");
            InUpdate?.Invoke();
        }

        protected internal override void OnDisable() => Note("OnDisable");

        protected internal override void OnDestroy()
        {
            InDestroy?.Invoke();
            Note("OnDestroy");
        }

        private void Note(string callback) => Lines.Add($"{Name} {callback}");
    }
}
