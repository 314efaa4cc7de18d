using SharedModel;

namespace Statistics;

/// <summary>Counts an ad that was watched to its end.</summary>
public sealed class IncrementAdsIndexCommand : SharedCommand<IncrementAdsIndexCommandController>;

public sealed class IncrementAdsIndexCommandController : SharedCommandController<IncrementAdsIndexCommand>
{
    public override void Execute() => Manager.GetNode<UserSharedModel>().AdsIndex++;
}
