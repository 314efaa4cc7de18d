/*
 * Checks that the list of running components keeps creation order while components come and go,
 * even during a walk, and that a copied object is placed before its components awake. Walk strings
 * together the names it meets and can run an action at each item to change the list midway.
 */
namespace Quarn.Engine.Tests.Objects;

public sealed class ComponentListTests : IDisposable
{
    private readonly HeadlessHost host = TestHost.Start();

    public void Dispose() => host.Dispose();

    [Fact]
    public void ListsFollowChangesInCreationOrderAlsoWhileTheyAreWalked()
    {
        Item[] items = [.. Enumerable.Range(0, 5).Select(i => Make($"{i}"))];
        Assert.Equal("01234", Walk());

        items[1].Enabled = false;
        items[3].SceneObject.SetActive(false);
        Assert.Equal("024", Walk());
        // Items that return take their old places again instead of joining the end.
        items[3].SceneObject.SetActive(true);
        items[1].Enabled = true;
        Assert.Equal("01234", Walk());

        // Gone ones are skipped, new ones wait for the next walk, one that comes back keeps its place.
        string seen = Walk(item =>
        {
            if (item != items[1])
                return;
            EngineObject.DestroyNow(items[2]);
            items[0].Enabled = false;
            items[4].Enabled = false;
            Make("5");
            // The inner walk leaves out 5 as well, because the outer one is still going on. Item 4
            // comes back before the outer walk gets to it, so it is still seen there.
            Assert.Equal("13", Walk());
            items[4].Enabled = true;
        });
        Assert.Equal("0134", seen);
        items[0].Enabled = true;
        // Only now that no walk is open does 5 appear, and 0 is back in front.
        Assert.Equal("01345", Walk());
    }

    [Fact]
    public void ACopyStandsInItsPlaceBeforeItWakes()
    {
        var template = SceneObject.CreateTemplate("template", new Transform());
        template.AddComponent<Item>();
        var parent = new SceneObject("parent");
        parent.Transform.Position = new(1, 0, 0);
        SceneObject copy = EngineObject.Instantiate(template, new(5, 0, 0), default, parent.Transform);
        // The place given is in the world: with the parent at 1 the local place is 4. Awake must
        // already see 5, since components may read their place there.
        Assert.Equal(new(5, 0, 0), copy.GetComponent<Item>()!.PlaceAtAwake);
        Assert.Equal(new(4, 0, 0), copy.Transform.LocalPosition);
        Assert.Same(parent.Scene, copy.Scene);
    }

    private static Item Make(string name) => new SceneObject(name).AddComponent<Item>();

    private static string Walk(Action<Item>? visit = null)
    {
        string seen = "";
        foreach (Item item in ComponentList<Item>.Running)
        {
            seen += item.Name;
            visit?.Invoke(item);
        }

        return seen;
    }

    private sealed class Item : Component
    {
        /// <summary>
        /// Keeps the place as it was during Awake, so that later moves can't hide a late placement.
        /// </summary>
        public System.Numerics.Vector3 PlaceAtAwake { get; private set; }

        protected internal override void Awake() => PlaceAtAwake = Transform.Position;
    }
}
