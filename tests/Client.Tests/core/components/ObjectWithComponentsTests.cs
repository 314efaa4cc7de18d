/*
 * Checks how a master object stores its parts, finds them again and releases them. Master and Part
 * are the smallest classes that the generic base accepts; Part gets its sort order from the
 * subclass and can be told to fail on disposal. Lookups differ in their order: by interface it is
 * the order of adding, and in SortedComponents it is that of CompareTo.
 */
using ObrelEngine.Utils;

namespace Quarn.Client.Tests.Core;

public sealed class ObjectWithComponentsTests
{
    private readonly Master master = new();

    [Fact]
    public void ComponentsAreFoundByTypeInterfaceAndOrder()
    {
        Assert.Null(master.SortedComponents);
        var second = master.AddComponent<Second>();
        // Asked once before the second part is added, so the same question below shows that a new
        // part also joins a list that was already asked for.
        Assert.True(master.TryGetComponentsByInterface<IMarked>(out var marked) && marked.Count == 1);
        var first = master.AddComponent<First>();

        Assert.Same(master, first.Master);
        Assert.Equal([first, second], master.SortedComponents);
        // Without the flag only the exact type counts, and no part is stored as Part itself. With
        // it a subclass will do, and the one added first is returned.
        Assert.False(master.TryGetComponent<Part>(out _));
        Assert.True(master.TryGetComponent<Part>(out var part, true));
        Assert.Same(second, part);
        Assert.True(master.TryGetComponentsByInterface<IMarked>(out marked));
        Assert.Equal([second, first], marked);

        var replacement = master.AddComponent<Second>();
        Assert.Equal([first, replacement], master.SortedComponents);
        // A part of the same type takes the old one's place, but the old one is not disposed; that
        // is left to whoever still holds it.
        Assert.False(second.Disposed);
        Assert.Same(replacement, master.GetOrSetComponent<Second>());
    }

    /// <summary>
    /// A 0 in the mark matches any second id, so First (3, 0) accepts 3, 7. A 0 in the question
    /// does not, so Second (3, 5) refuses 3, 0. A type without a mark is accepted for any ids.
    /// </summary>
    [Theory]
    [InlineData(typeof(First), 3, 7, true)]
    [InlineData(typeof(First), 4, 7, false)]
    [InlineData(typeof(Second), 3, 0, false)]
    [InlineData(typeof(Second), 3, 5, true)]
    [InlineData(typeof(Unmarked), 9, 9, true)]
    public void AFilterLetsMarkedTypesThrough(Type type, int id, int id2, bool added) =>
        Assert.Equal(added, master.AddComponent(type, new FilterAttribute(id, id2)) is not null);

    [Fact]
    public void EverythingIsReleasedOnceAlthoughAPartFails()
    {
        var failing = master.AddComponent<First>();
        failing.Fails = true;
        var other = master.AddComponent<Second>();

        // The failure reaches the caller, but only after the other part and the master's own
        // disposables are done. The second call does nothing, or the failing part would throw
        // again.
        Assert.Throws<InvalidOperationException>(master.Dispose);
        master.Dispose();

        Assert.True(master.Disposed && other.Disposed);
        Assert.Equal(1, master.Released);
    }

    private interface IMarked;

    private sealed class Master : DisposableObjectWithComponents<Master, Part>
    {
        public int Released { get; private set; }

        public Master() => AddDisposable(() => Released++);
    }

    private abstract class Part(int order) : IComponent<Master>, IComparable<Part>, IMarked
    {
        public bool Fails { get; set; }

        public bool Disposed { get; private set; }

        public Master? Master { get; private set; }

        public void Init(Master master) => Master = master;

        /// <summary>
        /// Sorts by the number that the subclass passes in. Comparing with null throws.
        /// </summary>
        public int CompareTo(Part? other) => order.CompareTo(other!.Order);

        public void OnRelease()
        {
        }

        public void Dispose()
        {
            if (Fails)
                throw new InvalidOperationException();
            Disposed = true;
        }

        private int Order => order;
    }

    [Filter(3, 0)]
    private sealed class First() : Part(1);

    [Filter(3, 5)]
    private sealed class Second() : Part(2);

    private sealed class Unmarked() : Part(3);
}
