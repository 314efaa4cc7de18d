namespace BramselCommon;

/// <summary>Sends the variants whose thresholds a number has reached. A value of 0 sends nothing.</summary>
public abstract class SingleIntValueEventGenerator : StatisticsEventGenerator
{
    /// <summary>The full name of each variant by its threshold. Filled by the derived class.</summary>
    protected OrderedDictionary<int, string> eventsByValue { get; } = [];

    protected virtual SingleIntEventGenerationType generationType_ => SingleIntEventGenerationType.Exact;

    protected override void GenerateAndSend(GenerateEventArgs args)
    {
        if (args.IntValue == 0)
            return;
        if (generationType_ == SingleIntEventGenerationType.Exact)
            GenerateAndSendExact(args);
        else if (generationType_ == SingleIntEventGenerationType.AnyHigher)
            GenerateAndSendAnyHigher(args);
    }

    private void GenerateAndSendExact(GenerateEventArgs args)
    {
        if (eventsByValue.TryGetValue(args.IntValue, out var name))
            statistics.SendEvent(EventId, name, impossibleToSendTwice_);
    }

    private void GenerateAndSendAnyHigher(GenerateEventArgs args)
    {
        foreach (var (threshold, name) in eventsByValue)
            if (args.IntValue >= threshold)
                statistics.SendEvent(EventId, name, impossibleToSendTwice_);
    }
}

public enum SingleIntEventGenerationType
{
    /// <summary>Only the variant whose threshold equals the value.</summary>
    Exact = 0,

    /// <summary>Every variant whose threshold is not above the value.</summary>
    AnyHigher = 1,
}
