using System.Numerics;
using MobGraphics;
using ObjectsInteractionsContentModule;
using ObjectsInteractionsModule;
using QuarnGameBase;
using QuarnGameContent;
using static Quarn.Game.Tests.Playthrough;

namespace Quarn.Game.Tests.Level;

public sealed class MobTests
{
    [Fact]
    public void AFigureLoadsItsViewStandsUntilItIsSentAwayAndGoesWithItsModel()
    {
        using var game = In(level: 1);
        var view = new MobViewController(game.Permanent, game.Permanent.content!.Get<QuarnMobsEntry>(1));
        BaseInteractorModel? loaded = null;
        var mob = new BaseInteractorModel(new MobGenerationArgs { Context = game.Permanent, MobViewController = view, OnLoaded = model => loaded = model });
        game.WaitUntil(() => loaded == mob);
        var figure = mob.Transform!;
        Assert.True(mob.MoneyAnchor!.IsChildOf(figure));

        figure.Position = new Vector3(8, 0, 0);
        view.InitNavmesh();
        Assert.True(mob.IsStanding());
        view.View!.NavMeshAgent!.SetDestination(new Vector3(8, 0, 10));
        Assert.False(mob.IsStanding());

        mob.Dispose();
        game.Host.Step();
        Assert.False(figure.Exists());
    }

    [Fact]
    public void CarriedItemsLieOnEachOtherAndCloseTheGapOfOneThatIsTaken()
    {
        using var game = In(level: 1);
        var player = game.Service<QuarnMobsManager>().Player!;
        var stack = player.MobInteractionsController!;
        player.DefaultItemAnchor = new SceneObject("Hands").Transform;
        var (moss, ember) = (Carry(Moss), Carry(Ember));
        Assert.Same(moss.NextItemAnchor, ember.CurrentAnchor);
        Assert.False(stack.CanAddItem(ProductionItemsEnum.GreenSphere));

        Assert.True(stack.TryGetItem(Moss, out var taken));
        Assert.Equal((moss, 1, player.DefaultItemAnchor), (taken, stack.ItemsAmount, ember.CurrentAnchor));

        ProductionItemController Carry(int row)
        {
            var item = new ProductionItemController(new(() => null!), game.Permanent.content!.Get<ProductionItemsEntry>(row)!, game.Permanent);
            var look = Things()[^1];
            look.NextItemAnchor = new SceneObject("Next", look.Transform).Transform;
            item.TrySetAcnhor(new ItemAnchorSettings { Anchor = player.GetItemAnchor() });
            stack.AddItem(item);
            return item;
        }
    }
}
