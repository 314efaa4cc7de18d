/*
 * Checks the tree of contexts and the services registered in them, using three levels: Eternal,
 * Permanent below it and Level at the bottom. Service lookups climb towards the root, disposal and
 * falling events go down the tree, and a service is released with the context that holds it. The
 * nested service classes write to the static Trace, whose lines give the order in which things
 * happened. Strict mode and Trace are static, so they outlast a test and have to be reset around
 * each one.
 */
namespace Quarn.Client.Tests.Core;

public sealed class ContextTests : IDisposable
{
    private readonly Reports reports = new();
    private readonly Context eternal = new("Eternal", null);
    private readonly Context permanent;
    private readonly Context level;

    public ContextTests()
    {
        permanent = new Context("Permanent", eternal);
        level = new Context("Level", permanent);
        // The list is static and still holds the lines of the test before.
        Trace.Lines.Clear();
    }

    public void Dispose()
    {
        // Disposing the root takes the whole tree with it, the contexts that a test added
        // included.
        eternal.Dispose();
        Shared.strict = false;
        reports.Dispose();
    }

    [Fact]
    public void AServiceIsFoundInAncestorsAndElseMadeWhereItWasAsked()
    {
        var known = permanent.shared.Add<Service>();
        Assert.Same(known, level.GetSharedObject<Service>());
        // A lookup does not go down the tree. The false also keeps the context from making the
        // service itself, which it would otherwise do.
        Assert.Null(eternal.GetSharedObject<Service>(false));

        var lazy = level.GetSharedObject<OtherService>();
        // Nothing was registered, so the service is made in the context that was asked, not in the
        // root.
        Assert.Same(level, lazy.context);
        Assert.False(permanent.GetSharedObject<OtherService>(out _, false));
        // The debug search goes the other way, from the root down to Level.
        Assert.True(eternal.TryFindServiceDebug<OtherService>(out var found));
        Assert.Same(lazy, found);
    }

    [Fact]
    public void AliasAndTypeAreOneObjectInitialisedAndReleasedOnce()
    {
        var service = permanent.shared.AddAlias<Service, IService>();
        // The second alias joins the existing Service and does not make another one, so "Service
        // initialised" appears once.
        permanent.shared.AddAlias<Service, IOtherService>();
        Assert.Same(service, permanent.shared.Get<Service>());
        Assert.Same(service, permanent.shared.Get<IService>());
        Assert.Same(service, level.GetSharedObject<IOtherService>());

        // Takes away the name only. The service lives on under its type and its other alias until
        // the context ends.
        permanent.shared.RemoveAlias<IService>();
        Assert.False(permanent.shared.TryGet<IService>(out _));

        permanent.Dispose();
        Assert.Equal(["Service initialised", "Service disposed"], Trace.Lines);
    }

    [Fact]
    public void ARemovedServiceIsGoneUnderAllItsTypes()
    {
        permanent.shared.AddAlias<Service, IService>();
        permanent.shared.AddAlias<Service, IOtherService>();

        // Unlike RemoveAlias, this ends the object itself, whichever of its types is named.
        permanent.shared.Remove<IService>();

        Assert.False(permanent.shared.TryGet<Service>(out _));
        Assert.False(permanent.shared.TryGet<IOtherService>(out _));
        Assert.Equal(["Service initialised", "Service disposed"], Trace.Lines);
    }

    [Fact]
    public void ATakenAliasLeavesNothingBehind()
    {
        var first = permanent.shared.AddAlias<Service, IService>();

        var refused = Assert.Throws<InvalidOperationException>(() => permanent.shared.AddAlias<OtherService, IService>());

        Assert.Equal($"Trying to add alias {typeof(IService).FullName} but it already exists", refused.Message);
        // The refusal must not leave a half-registered OtherService that could be found under its
        // own type.
        Assert.False(permanent.shared.TryGet<OtherService>(out _));
        Assert.Same(first, permanent.shared.Get<IService>());
    }

    [Fact]
    public void AnUnregisteredInterfaceIsReportedAtEachQuestion()
    {
        Assert.False(level.GetSharedObject<IService>(out _));
        Assert.False(level.GetSharedObject<IService>(out _));
        // An interface cannot be made on demand, so a failed lookup is reported. With false the
        // caller accepts that there may be none, and the count stays at two.
        Assert.False(level.GetSharedObject<IService>(out _, false));
        Assert.Equal([ExcMap.SHARED_OBJECT_ERROR, ExcMap.SHARED_OBJECT_ERROR], reports.Keys);
    }

    [Fact]
    public void AStrictRegistryAllowsOneInstanceAtATime()
    {
        // In strict mode the instance in Eternal blocks one in Level, although they are different
        // contexts. Once it is removed the type is free again, and types marked with
        // MultipleInstances are exempt.
        Shared.strict = true;
        eternal.shared.Add<Service>();
        var refused = Assert.Throws<InvalidOperationException>(() => level.shared.Add<Service>());
        Assert.Equal(
            $"Trying to add singleton {typeof(Service).FullName} to Context Level child of Permanent but it already exists in context Context Eternal",
            refused.Message);

        eternal.shared.Remove<Service>();
        level.shared.Add<Service>();

        eternal.shared.Add<ManyTimes>();
        level.shared.Add<ManyTimes>();
    }

    [Fact]
    public void AFailedConstructorDoesNotBlockItsType()
    {
        Shared.strict = true;
        FailsOnce.Fails = true;
        Assert.Throws<NotSupportedException>(() => permanent.shared.Add<FailsOnce>());
        FailsOnce.Fails = false;
        // Strict mode would refuse this if the failed attempt in Permanent had left its type
        // marked as taken.
        Assert.NotNull(level.shared.Add<FailsOnce>());
    }

    [Fact]
    public void TheWholeTreeIsReleasedInOrderAlthoughPartsFail()
    {
        permanent.events.Subscribe<ContextDisposed>(() => Trace.Lines.Add("Permanent ends"));
        level.events.Subscribe<ContextDisposed>(() => Trace.Lines.Add("Level ends"));
        permanent.AddDisposable(new Traced("Permanent's disposable", fails: true));
        permanent.AddDisposable(new Traced("Permanent's other disposable"));
        level.AddDisposable(new Traced("Level's disposable"));
        permanent.shared.Add<FailsAtTheEnd>();
        permanent.shared.Add<OtherService>();
        permanent.shared.Add<Service>();
        // Removed and added again, OtherService moves behind Service, which shows that services
        // are released in the order of adding.
        permanent.shared.Remove<OtherService>();
        permanent.shared.Add<OtherService>();
        level.shared.Add<ManyTimes>();
        // The set-up has already written lines, such as the end of the first OtherService.
        Trace.Lines.Clear();

        permanent.Dispose();

        // The ContextDisposed events come first, from the top down, while the services still
        // exist. Then Level is emptied completely before Permanent, and in each the disposables go
        // before the services. A failing disposable does not stop the ones after it.
        Assert.Equal(
            [
                "Permanent ends", "Level ends", "Level's disposable", "ManyTimes disposed",
                "Permanent's disposable", "Permanent's other disposable",
                "subscription ended", "FailsAtTheEnd disposed", "Service disposed", "OtherService disposed",
            ],
            Trace.Lines);
        // One report is for Permanent's first disposable, the other for the one that FailsAtTheEnd
        // added in Initialize.
        Assert.Equal([ExcMap.RUNTIME_ERROR, ExcMap.RUNTIME_ERROR], reports.Keys);
        Assert.True(permanent.disposed && level.disposed);
        Assert.False(eternal.TryFindContext("Level", out _));
        Assert.Throws<ObjectDisposedException>(() => level.GetSharedObject<Service>());
    }

    [Fact]
    public void AnEventFallsDeepestFirstAndThenRises()
    {
        var raised = new List<string>();
        foreach (var context in new[] { eternal, permanent, level, new Context("Other", permanent) })
            context.events.Subscribe<Something>(() => raised.Add(context.name));
        // Level disposes itself while the event is on its way, and the others must still get it.
        level.events.Subscribe<Something>(level.Dispose, 1);

        permanent.InvokeEvent<Something>(true, true);

        // Children come before their parent on the way down, so Permanent follows Level and Other.
        // Eternal lies above the starting point and hears it last.
        Assert.Equal(["Level", "Other", "Permanent", "Eternal"], raised);
    }

    [Fact]
    public void AContextDoesNotKeepForgottenQueuesAlive()
    {
        var queues = Enumerable.Range(0, 50).Select(_ => MakeQueue()).ToList();
        GC.Collect();
        Assert.DoesNotContain(queues, queue => queue.TryGetTarget(out _));

        var kept = new ObrelEngine.Infrastructure.TaskQueue { context = permanent };
        // A disabled queue keeps its task waiting, so the count of 0 below comes from the disposal
        // and not from the task having run.
        kept.Settings.enabled = false;
        kept.Add(() => { });
        permanent.Dispose();
        Assert.Equal(0, kept.TaskCount);

        // Made in a function of its own, so that no local variable of the test still holds the
        // object when the collector runs.
        WeakReference<object> MakeQueue() => new(new ObrelEngine.Infrastructure.ForkHelper(permanent));
    }

    private static class Trace
    {
        public static readonly List<string> Lines = [];
    }

    private sealed class Traced(string name, bool fails = false) : IDisposable
    {
        public void Dispose()
        {
            // Written before the throw, so that a failing disposable shows in the trace too.
            Trace.Lines.Add(name);
            if (fails)
                throw new InvalidOperationException(name);
        }
    }

    private sealed class Something : GlobalEvent;

    private interface IService : IContextInstance;

    private interface IOtherService : IContextInstance;

    private sealed class Service : SharedObject, IService, IOtherService
    {
        protected override void OnInit() => Trace.Lines.Add("Service initialised");

        protected override void OnDispose() => Trace.Lines.Add("Service disposed");
    }

    /// <summary>
    /// Implements IService as well, so that it is a fit candidate for an alias that is already
    /// taken.
    /// </summary>
    private sealed class OtherService : SharedObject, IService
    {
        protected override void OnDispose() => Trace.Lines.Add("OtherService disposed");
    }

    [MultipleInstances]
    private sealed class ManyTimes : SharedObject
    {
        protected override void OnDispose() => Trace.Lines.Add("ManyTimes disposed");
    }

    private sealed class FailsOnce : SharedObject
    {
        /// <summary>
        /// Static, because the registry calls the constructor and the test has no instance to set
        /// it on beforehand.
        /// </summary>
        public static bool Fails;

        public FailsOnce()
        {
            if (Fails)
                throw new NotSupportedException();
        }
    }

    /// <summary>
    /// The first disposable throws and the second must still run. Both come before
    /// DisposeIfInitialized, so "subscription ended" stands ahead of "FailsAtTheEnd disposed".
    /// </summary>
    private sealed class FailsAtTheEnd : SharedObjectWithDisposeFlagCheck
    {
        protected override void Initialize()
        {
            AddDisposable(() => throw new InvalidOperationException());
            AddDisposable(() => Trace.Lines.Add("subscription ended"));
        }

        protected override void DisposeIfInitialized() => Trace.Lines.Add("FailsAtTheEnd disposed");
    }
}
