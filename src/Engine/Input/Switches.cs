namespace Quarn.Engine;

/// <summary>The up or down state of keys or buttons, and the frame in which each of them last changed.</summary>
internal sealed class Switches(int count)
{
    private readonly bool[] on = new bool[count];
    private readonly int[] changedIn = new int[count];

    public bool IsOn(int index) => (uint)index < (uint)on.Length && on[index];

    public bool ChangedIn(int frame, int index) => (uint)index < (uint)on.Length && changedIn[index] == frame;

    public bool AnyChangedIn(int frame) => changedIn.AsSpan().Contains(frame);

    /// <summary>Whether any that is down went down in this very frame.</summary>
    public bool AnyOnSince(int frame)
    {
        for (int i = 0; i < on.Length; i++)
        {
            if (on[i] && changedIn[i] == frame)
                return true;
        }
        return false;
    }

    /// <summary>Sets a state, but returns false for a second change in one frame. Repeating the present state is no change.</summary>
    public bool TrySet(int frame, int index, bool value)
    {
        if (on[index] != value && changedIn[index] == frame)
            return false;
        Force(frame, index, value);
        return true;
    }

    public void Force(int frame, int index, bool value)
    {
        if (on[index] == value)
            return;
        on[index] = value;
        changedIn[index] = frame;
    }

    public void ReleaseAll(int frame)
    {
        for (int i = 0; i < on.Length; i++)
            Force(frame, i, false);
    }

    public void Clear()
    {
        Array.Clear(on);
        Array.Clear(changedIn);
    }
}
