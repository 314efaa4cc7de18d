namespace AnimationsModule;

/// <summary>Lets a request call back once, although several animators play it. Ids are used again after 256 requests.</summary>
public static class AnimationArgsCallbackFilter
{
    public const int MAX = 256;

    private static readonly bool[] reported = new bool[MAX];
    private static int counter_;

    public static int GetId()
    {
        counter_ = (counter_ + 1) % MAX;
        reported[counter_] = false;
        return counter_;
    }

    /// <summary>True only for the first to ask.</summary>
    public static bool ReportPending(int id)
    {
        var isFirst = !reported[id];
        reported[id] = true;
        return isFirst;
    }

    [ResetsStatics]
    private static void ResetStatics()
    {
        counter_ = 0;
        Array.Clear(reported);
    }
}
