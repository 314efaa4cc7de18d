namespace AnimationsModule;

/// <summary>Makes sure that a request calls back only once, even if several animators play it. Ids are reused after 256 requests.</summary>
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

    /// <summary>Returns true only for the first call with this id.</summary>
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
