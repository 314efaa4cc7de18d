/*
 * Keeps the save service's static serializer switch, with a reset method that returns it to false.
 */
namespace SaveSystem;

[Placeholder("save service")]
public sealed class SaveSystemController : SharedObjectWithDisposeFlagCheck
{
    /// <summary>Read when the service starts.</summary>
    public static bool useLegacySerializer;

    [ResetsStatics]
    private static void ResetStatics() => useLegacySerializer = false;
}
