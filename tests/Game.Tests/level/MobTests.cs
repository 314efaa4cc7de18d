/*
 * Checks figures and what they carry: loading and removing a view, the stack of items in the
 * player's hands, a bin that empties it, and a slot that receives an item before its look is
 * there. The stack tests build their items with Carry, which hangs each one on the anchor that the
 * item below offers. Loading takes time, so tests wait for a callback or a new child, while
 * SlowItem lets a test decide when that moment comes.
 */
using System.Numerics;
using GraphicsModelUtils;
using MobGraphics;
using ObjectsInteractionsContentModule;
using ObjectsInteractionsModule;
using QuarnGameBase;
using QuarnGameContent;
using static Quarn.Game.Tests.Playthrough;

namespace Quarn.Game.Tests.Level;

public sealed class MobTests
{
    private const int Spoon = 4;

    [Fact]
    public void AFigureLoadsItsViewStandsUntilItIsSentAwayAndGoesWithItsModel()
    {
        using var game = In(level: 1);
        var view = new MobViewController(game.Permanent, game.Permanent.content!.Get<QuarnMobsEntry>(1));
        BaseInteractorModel? loaded = null;
        var mob = new BaseInteractorModel(new MobGenerationArgs { Context = game.Permanent, MobViewController = view, OnLoaded = model => loaded = model });
        // The model is handed over through the callback once its view is there; its transform is
        // used only from then on.
        game.WaitUntil(() => loaded == mob);
        var figure = mob.Transform!;
        Assert.True(mob.MoneyAnchor!.IsChildOf(figure));

        figure.Position = new Vector3(8, 0, 0);
        // The figure is put in its place before its agent is set up. It counts as standing until
        // it gets a destination, here 10 ahead.
        view.InitNavmesh();
        Assert.True(mob.IsStanding());
        view.View!.NavMeshAgent!.SetDestination(new Vector3(8, 0, 10));
        Assert.False(mob.IsStanding());

        var hand = view.View.GetAnchor("rightWeaponAnchor")!;
        var held = hand.ChildCount;
        // An entry without content comes first, to show that it does not keep the next one from
        // loading.
        mob.LoadAnimationItem(new ItemModelEntry());
        mob.LoadAnimationItem(game.Permanent.content.Get<ItemModelEntry>(Spoon)!);
        game.WaitUntil(() => hand.ChildCount > held);
        // The index held is that of the first child added since the count, and this child arrives
        // switched off.
        Assert.False(hand.GetChild(held).SceneObject.ActiveSelf);

        mob.Dispose();
        // The figure is looked for one step after Dispose, not straight after it.
        game.Host.Step();
        Assert.False(figure.Exists());
    }

    [Fact]
    public void CarriedItemsLieOnEachOtherAndCloseTheGapOfOneThatIsTaken()
    {
        using var game = In(level: 1);
        var player = game.Service<QuarnMobsManager>().Player!;
        var stack = player.MobInteractionsController!;
        var (moss, ember) = (Carry(game, Moss), Carry(game, Ember));
        Assert.Same(moss.NextItemAnchor, ember.CurrentAnchor);
        Assert.False(stack.CanAddItem(ProductionItemsEnum.GreenSphere));

        // The lower item is taken, so the upper one moves down from that item's anchor to the
        // player's own.
        Assert.True(stack.TryGetItem(Moss, out var taken));
        Assert.Equal((moss, 1, player.DefaultItemAnchor), (taken, stack.ItemsAmount, ember.CurrentAnchor));
    }

    [Fact]
    public void ABinTakesTheCarriedItemsFromTheTopAfterItsDelay()
    {
        using var game = In(level: 1);
        var player = game.Service<QuarnMobsManager>().Player!;
        var (moss, ember) = (Carry(game, Moss), Carry(game, Ember));
        // Both callbacks write to one list, so it shows the order: ember was stacked last and has
        // to go first.
        var released = new List<ProductionItem>();
        moss.OnReleaseCallback = () => released.Add(moss);
        ember.OnReleaseCallback = () => released.Add(ember);

        var view = new SceneObject("Bin").AddComponent<ObjectInteractionComponent>();
        view.NpcInteractionAnchor = new SceneObject("Opening", view.Transform);
        using var bin = new TrashBinInteractiveObject(game.Permanent, id: 999, InteractiveObjectsTypesEnum.Building);
        bin.Init(view, game.Plots()[0].Entry);

        // A bin that opens under the player waits until he has left and come back.
        var visit = new ObjectInteractionArgs { MobModel = player };
        bin.AddInteractor(visit);
        bin.SetActive(true);
        // This wait is as long as the two below together, so a bin that had started at once would
        // have taken the items by now.
        game.Wait(1.3f);
        bin.RemoveInteractor(visit);
        bin.AddInteractor(visit);

        game.Wait(0.3f);
        Assert.Equal(2, player.MobInteractionsController!.ItemsAmount);
        game.Wait(1);
        Assert.Equal([ember, moss], released);
        Assert.False(moss.IsActive || ember.IsActive);
    }

    [Fact]
    public void AnItemWhoseLookStillLoadsGoesToItsSlotWhenTheLookArrives()
    {
        var item = new SlowItem();
        var slot = new ItemSlot(null, Vector3.UnitX, isGroundSlot: true, columnIndex: 0);
        item.OnGridReleaseCallback = () => slot.ItemControllers.Remove(item);
        // The item is not loaded yet, so the move is kept back. Arrive then carries it out, from
        // the start position given here to the slot's own place.
        slot.SetItem(item, time: 0, callback: null, cache: true, new ItemAnchorSettings { StartPosition = Vector3.UnitY });
        Assert.Empty(item.Moves);

        item.Arrive();
        item.TrySetPosition(new ItemAnchorSettings { Position = Vector3.UnitZ });
        Assert.Equal([(Vector3.UnitY, Vector3.UnitX), (Vector3.Zero, Vector3.UnitZ)], item.Moves);

        // The slot empties through the item's release callback, which takes the item off the list.
        slot.Release();
        Assert.True(slot.IsEmpty);
    }

    /// <summary>Puts a new item on top of the player's stack.</summary>
    private static ProductionItemController Carry(Playthrough game, int row)
    {
        var player = game.Service<QuarnMobsManager>().Player!;
        // Created only once, so that a second item does not get new hands and start another stack.
        player.DefaultItemAnchor ??= new SceneObject("Hands").Transform;
        var item = new ProductionItemController(new(() => null!), game.Permanent.content!.Get<ProductionItemsEntry>(row)!, game.Permanent);
        // Relies on the look just created being the last in the list.
        var look = Things()[^1];
        look.NextItemAnchor = new SceneObject("Next", look.Transform).Transform;
        // The anchor is asked for before the item joins the stack, as it is the place on top of
        // those already carried.
        item.TrySetAcnhor(new ItemAnchorSettings { Anchor = player.GetItemAnchor() });
        player.MobInteractionsController!.AddItem(item);
        return item;
    }

    /// <summary>
    /// Records moves instead of making them. Anchor and position calls end up in the same list, so
    /// their order can be compared.
    /// </summary>
    private sealed class SlowItem : ProductionItem
    {
        public List<(Vector3 From, Vector3 To)> Moves { get; } = [];

        public void Arrive() => SetLoaded();

        public override void SetAcnhor(ItemAnchorSettings settings) => Moves.Add((settings.StartPosition, settings.Position));

        public override void SetPosition(ItemAnchorSettings settings) => SetAcnhor(settings);

        public override void TryGather()
        {
        }
    }
}
