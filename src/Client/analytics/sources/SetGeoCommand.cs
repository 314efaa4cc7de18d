/*
 * Carries the answer that GeoController accepted into the player's shared state, where IsGeoSet
 * later looks for a two-character code.
 */
using SharedModel;

namespace Statistics;

/// <summary>Stores the player's country.</summary>
public sealed class SetGeoCommand : SharedCommand<SetGeoController>
{
    public string? Geo;
}

public sealed class SetGeoController : SharedCommandController<SetGeoCommand>
{
    public override void Execute() => Manager.GetNode<UserSharedModel>().Geo = command.Geo;
}
