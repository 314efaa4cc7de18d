/*
 * Checks the order in which SharedCommandsManager runs commands, whom it tells about them, and
 * what a failure leaves behind. Tests add commands, often an Act with its steps as delegates, and
 * note in lists what ran and who heard of it. Records may be written only inside a running
 * command, and several tests depend on that rule. One test also restarts a saved game to see that
 * the changes were kept.
 */
using MoneySharedLogic;
using SharedModel;
using SharedModelBase;

namespace Quarn.Client.Tests.Model.Core;

public sealed class CommandTests
{
    [Fact]
    public void CommandsFromACommandWaitAndThoseFromItsHandlersDoNot()
    {
        using var state = new PlayerState();
        List<string> order = [];
        List<string> finished = [];
        Act Note(string name, params Act[] added) => new()
        {
            name = name,
            execute = _ =>
            {
                order.Add(name);
                foreach (var act in added)
                {
                    state.Commands.Add(act);
                    Assert.Equal(CommandOutcome.Waiting, act.Outcome);
                }
            },
        };
        // Called for other Acts too, so the name check keeps "fourth" from adding itself without
        // end. It runs at once, ahead of "second" and "third", which were queued while "first" was
        // executing.
        state.Commands.AddCommandHandler<Act>(act =>
        {
            if (act.name == "first")
                state.Commands.Add(Note("fourth"));
        });
        state.Commands.CommandFinished += command => finished.Add(((Act)command).name);

        state.Commands.Add(Note("first", Note("second"), Note("third")));
        Assert.Equal(["first", "fourth", "second", "third"], order);
        // Sorted on both sides: this checks that each command finishes once, not in which order,
        // as "fourth" runs inside the handling of "first".
        Assert.Equal(order.Order(), finished.Order());
    }

    /// <summary>
    /// The points at which a command can throw. Up to Execute the command itself fails; after that
    /// its work is done, so a throwing listener leaves the outcome at Done.
    /// </summary>
    public enum Place { Validate, Execute, ChangeEvent, Subscriber, Handler }

    [Theory]
    [InlineData(Place.Validate, CommandOutcome.Failed)]
    [InlineData(Place.Execute, CommandOutcome.Failed)]
    [InlineData(Place.ChangeEvent, CommandOutcome.Done)]
    [InlineData(Place.Subscriber, CommandOutcome.Done)]
    [InlineData(Place.Handler, CommandOutcome.Done)]
    public void AfterAFailureTheNextCommandRunsItsEventsComeAndItIsSaved(Place place, CommandOutcome outcome)
    {
        using var game = new Save.SavedGame().Load();
        var state = game.State;
        // The test asks for no later save itself, yet the restart at the end must bring back what
        // the commands changed.
        game.Await(game.Saves.Save());
        var user = state.Records.GetNode<UserSharedModel>();
        var fails = true;
        void Throw(Place here)
        {
            if (fails && here == place)
                throw new NotSupportedException("as asked");
        }

        List<int> changes = [];
        List<CommandOutcome> finished = [];
        // The throwing subscriber comes before the recording one, so changes fills only if one
        // failure does not stop the rest. CommandFinished below is set up the same way.
        user.AdsIndexChangedEvent.Subscribe(_ => Throw(Place.ChangeEvent));
        user.AdsIndexChangedEvent.Subscribe(args => changes.Add(args.newValue));
        state.Commands.CommandExecuted += _ => Throw(Place.Subscriber);
        state.Commands.AddCommandHandler<Act>(_ => Throw(Place.Handler));
        state.Commands.CommandFinished += _ => throw new NotSupportedException("as always");
        state.Commands.CommandFinished += command => finished.Add(command.Outcome);
        Act Add() => new()
        {
            validate = () =>
            {
                Throw(Place.Validate);
                return true;
            },
            execute = records =>
            {
                // The write comes before the throw, so a failure in Execute leaves AdsIndex at 1
                // and its event still arrives.
                records.GetNode<UserSharedModel>().AdsIndex++;
                Throw(Place.Execute);
            },
        };

        var failing = Add();
        state.Commands.Add(failing);
        Assert.Equal(outcome, failing.Outcome);
        // A failed command must also end the right to write, or code outside commands could change
        // records unnoticed.
        Assert.Throws<InvalidOperationException>(() => user.AdsIndex = 50);

        fails = false;
        state.Commands.Add(Add());
        // Failing in Validate happens before the write, so only the second command counts: [1]. In
        // the other cases nothing is rolled back and the values are 1 and 2.
        Assert.Equal(place == Place.Validate ? [1] : [1, 2], changes);
        Assert.Equal([outcome, CommandOutcome.Done], finished);

        game.Restart();
        Assert.Equal(changes[^1], game.State.Records.GetNode<UserSharedModel>().AdsIndex);
    }

    [Fact]
    public void ARefusedCommandIsReportedChangesNothingAndIsStillTold()
    {
        using var state = new PlayerState();
        var told = 0;
        // Had execute run, the failed assertion would have made the outcome Failed, and told would
        // stay below 2.
        state.Commands.CommandExecuted += command => told += ((Act)command).Outcome == CommandOutcome.Refused ? 1 : 0;
        var refused = new Act { validate = () => false, execute = _ => Assert.Fail("ran") };
        state.Commands.Add(refused);
        state.Commands.Add(refused);
        Assert.Equal(2, told);
        Assert.Equal([ExcMap.SHARED_OBJECT_ERROR, ExcMap.SHARED_OBJECT_ERROR], state.Reports.Keys);
    }

    [Fact]
    public void AHandlerOfAChangeThatWritesFailsAloneAndItsCommandsRunLater()
    {
        using var state = new PlayerState();
        var user = state.Records.GetNode<UserSharedModel>();
        // A direct write from a change handler is refused and reported, even though a command is
        // running. Had it gone through, the value would be 1 + 10 = 11 and not 10.
        user.AdsIndexChangedEvent.Subscribe(_ => user.IapIndex = 1);
        user.AdsIndexChangedEvent.Subscribe(_ => state.Do(records => records.GetNode<UserSharedModel>().IapIndex += 10));

        state.Do(_ => user.AdsIndex = 1);
        Assert.Equal(10, user.IapIndex);
        state.Do(_ => user.AdsIndex = 2);
        Assert.Equal(20, user.IapIndex);
        Assert.Equal([ExcMap.SAFE_INVOKE_ERROR, ExcMap.SAFE_INVOKE_ERROR], state.Reports.Keys);
    }

    [Fact]
    public void HandlersComeAndGoDuringADispatchAndHearOnlyTheirOwnClass()
    {
        using var state = new PlayerState();
        List<string> heard = [];
        // Declared ahead because the first handler disposes it during the dispatch, before its
        // turn comes. The handler added there must not hear the command being dispatched either.
        SharedCommandHandler? second = null;
        state.Commands.AddCommandHandler<AddMoneyCommand>(_ =>
        {
            heard.Add("first");
            second?.Dispose();
            state.Commands.AddCommandHandler<AddMoneyCommand>(_ => heard.Add("new"));
        });
        second = state.Commands.AddCommandHandler<AddMoneyCommand>(_ => heard.Add("second"));
        state.Commands.AddCommandHandler<QuarnSharedModule.AddMoneyCommand>(_ => heard.Add("other"));

        state.Commands.Add(new AddMoneyCommand(1, 5, "test"));
        Assert.Equal(["first"], heard);
        // Has the same short name but is another class, so only the handler registered for that
        // class hears it.
        state.Commands.Add(new QuarnSharedModule.AddMoneyCommand(1, 5, "test", 0, 0));
        Assert.Equal(["first", "other"], heard);
        Assert.Empty(state.Reports.All);
    }

    /// <summary>
    /// Each version is judged on its own: 9 and 0 store the first and keep the earlier 7 for the
    /// second.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 7, 7)]
    [InlineData(-1, -1, 7, 7)]
    [InlineData(9, 0, 9, 7)]
    [InlineData(9, 9, 9, 9)]
    public void VersionsAreStoredOnlyAboveZero(int deploy, int migration, int lastDeploy, int lastMigration)
    {
        using var state = new PlayerState();
        state.Commands.Add(new SetVersionsCommand(7, 7));
        state.Commands.Add(new SetVersionsCommand(deploy, migration));
        var user = state.Records.GetNode<SharedUserModelSharedModel>();
        Assert.Equal((lastDeploy, lastMigration), (user.LastDeploy, user.LastMigrationDeploy));
    }

    [Fact]
    public void RandomBagsAreMadeAtTheirFirstUse()
    {
        using var state = new PlayerState();
        state.Commands.Add(new PushRandomBagCommand("gifts"));
        var bag = state.Records.GetNode<RandomBagSharedModel>("gifts")!;
        // Push makes the missing bag and moves its index from 0 to 1, leaving the seed at 0.
        // Setting it afterwards takes the current timestamp as seed and starts again at index 0.
        Assert.Equal((0, 1), (bag.Seed, bag.Index));
        state.Commands.Add(new SetRandomBagCommand("gifts"));
        Assert.Equal((state.Commands.TimeManager.CurrentTimestamp, 0), (bag.Seed, bag.Index));
    }
}
