namespace Quarn.Engine;

/// <summary>
/// Tweens, pauses and callbacks on one timeline. Its items follow its clock and cannot be controlled by themselves. A long frame gives the same
/// values and callbacks as many short ones.
/// </summary>
public sealed class Sequence : Tween
{
    /// <summary>In the order of their starts, and of their adding where these are equal.</summary>
    private readonly List<Entry> entries = [];
    private double length;
    private double lastStart;

    /// <summary>The time that the items have been moved to, after easing.</summary>
    private double reached;

    public Sequence(object? target = null) : base(target) { }

    internal override double Length => length;

    internal override bool IsGone
    {
        get
        {
            if (base.IsGone)
                return true;
            bool hasTargets = false;
            foreach (Entry entry in entries)
            {
                if (entry.Item == null)
                    continue;
                if (!entry.Item.IsGone)
                    return false;
                hasTargets = true;
            }

            return hasTargets;
        }
    }

    internal override double NextStop
    {
        get
        {
            if (Elapsed >= Total)
                return double.PositiveInfinity;
            return PassStart + (IsEased || !IsForwardPass ? length : Math.Min(NextInPass(), length));
        }
    }

    public Sequence Append(Tween item) => AddItem(length, item);

    /// <summary>Adds a tween that starts together with the last appended item.</summary>
    public Sequence Join(Tween item) => AddItem(lastStart, item, isAppended: false);

    public Sequence Insert(float at, Tween item) => AddItem(at, item, isAppended: false);

    public Sequence AppendInterval(float seconds)
    {
        if (CanGrow())
        {
            lastStart = length;
            length += Math.Max(seconds, 0);
        }

        return this;
    }

    public Sequence PrependInterval(float seconds)
    {
        if (!CanGrow() || !(seconds > 0))
            return this;
        length += seconds;
        lastStart += seconds;
        foreach (Entry entry in entries)
            entry.Start += seconds;
        return this;
    }

    public Sequence AppendCallback(Action action)
    {
        lastStart = length;
        return InsertCallback(length, action);
    }

    public Sequence InsertCallback(float at, Action action) => InsertCallback((double)at, action);

    internal override void Rearm()
    {
        base.Rearm();
        foreach (Entry entry in entries)
        {
            entry.HasCalled = false;
            entry.Item?.Rearm();
        }
    }

    internal override void Die(bool isSilent = false)
    {
        if (!IsAlive)
            return;
        base.Die(isSilent);
        for (int i = 0; i < entries.Count; i++)
            entries[i].Item?.Die(isSilent);
    }

    internal override bool Changes(object other)
    {
        if (base.Changes(other))
            return true;
        foreach (Entry entry in entries)
        {
            if (entry.Item?.Changes(other) == true)
                return true;
        }

        return false;
    }

    private protected override void Show(double position, bool isLive)
    {
        double goal = !IsEased || length <= 0 ? position : length * Math.Clamp(Eased((float)(position / length)), 0, 1);
        if (goal < reached - Tiny)
        {
            MoveBack(goal);
            return;
        }

        // From stop to stop, so that each item starts from what the earlier ones have left by then.
        int move = Moves;
        do
        {
            reached = Math.Min(goal, NextInPass());
            MoveOn(isLive);
        }
        while (move == Moves && reached < goal - Tiny);
    }

    private protected override void ShowStart() => MoveBack(-1);

    private protected override void BeginPass()
    {
        if (!IsForwardPass)
            return;
        MoveBack(-1);
        Rearm();
    }

    private Sequence AddItem(double at, Tween item, bool isAppended = true)
    {
        if (!CanGrow())
            return this;
        if (item == this || !item.TryBecomePart())
        {
            EngineConsole.Error("A sequence got a tween that has ended or is part of a sequence already. It goes without.");
            return this;
        }

        at = Math.Max(at, 0);
        if (isAppended)
            lastStart = at;
        length = Math.Max(length, at + item.Total);
        Add(new Entry { Start = at, Item = item });
        return this;
    }

    private Sequence InsertCallback(double at, Action action)
    {
        if (!CanGrow())
            return this;
        at = Math.Max(at, 0);
        length = Math.Max(length, at);

        // What lies behind is called in the next pass only.
        Add(new Entry { Start = at, Callback = action, HasCalled = at < reached - Tiny });
        return this;
    }

    private bool CanGrow()
    {
        if (!IsAlive)
            EngineConsole.Error("A sequence that has ended takes no more items. Keep it, or make a new one.");
        return IsAlive;
    }

    private void Add(Entry entry)
    {
        int index = entries.Count;
        while (index > 0 && entries[index - 1].Start > entry.Start)
            index--;
        entries.Insert(index, entry);
        Reopen();
    }

    /// <summary>The next moment at which an item starts, ends or has a stop of its own.</summary>
    private double NextInPass()
    {
        double next = double.PositiveInfinity;
        foreach (Entry entry in entries)
        {
            if (!entry.IsInside)
                return Math.Min(next, Math.Max(entry.Start, reached));
            if (entry.Item is { IsGone: false } item)
                next = Math.Min(next, entry.Start + item.NextStop);
        }

        return next;
    }

    private void MoveOn(bool isLive)
    {
        int move = Moves;

        // A callback may add entries, so the list is walked by index.
        for (int i = 0; i < entries.Count && entries[i].Start <= reached + Tiny; i++)
        {
            Entry entry = entries[i];
            bool isNew = !entry.IsInside;
            entry.IsInside = true;
            if (entry.Item is { } item)
            {
                if (!item.IsGone && (isNew || item.Elapsed < item.Total))
                    item.MoveAsPart(reached - entry.Start, isLive);
            }
            else if (isLive && !entry.HasCalled)
            {
                entry.HasCalled = true;
                Call(entry.Callback);
            }

            if (move != Moves)
                return;
        }
    }

    /// <summary>What started last goes back first, so that the first start values remain.</summary>
    private void MoveBack(double goal)
    {
        reached = Math.Max(goal, 0);
        for (int i = entries.Count - 1; i >= 0; i--)
        {
            Entry entry = entries[i];
            if (!entry.IsInside || entry.Start < goal)
                continue;
            entry.IsInside = false;
            entry.Item?.Rewind();
        }

        for (int i = 0; i < entries.Count; i++)
        {
            if (entries[i] is { IsInside: true, Item: { IsGone: false } item } entry && goal - entry.Start < item.Total)
                item.MoveAsPart(goal - entry.Start, isLive: false);
        }
    }

    private sealed class Entry
    {
        public double Start { get; set; }

        public Tween? Item { get; init; }

        public Action? Callback { get; init; }

        /// <summary>The time line is at or behind its start.</summary>
        public bool IsInside { get; set; }

        public bool HasCalled { get; set; }
    }
}
