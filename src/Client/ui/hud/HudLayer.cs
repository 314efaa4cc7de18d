namespace Uimodule;

/// <summary>The sources that can request a HUD state, by priority: the first with a request wins.</summary>
public enum HudLayer
{
    ByDebug = 0,
    ByScenario = 1,
    BySplashScreen = 2,
    ByWindow = 3,
    ByBehaviourState = 4,
    ByPlayerState = 5,
    ByGameMode = 6,
}

/// <summary>
/// Stores each layer's requested id, and calls the handler with the winning one after every change. If no layer has a request, the handler is
/// not called.
/// </summary>
public sealed class LayerUtility(Action<int> handler)
{
    private readonly Action<int> hanlder_ = handler;
    private readonly int[] layers_ = new int[Enum.GetValues<HudLayer>().Length];

    /// <param name="id">0 for none.</param>
    public void Set(HudLayer layer, int id)
    {
        layers_[(int)layer] = id;
        foreach (var wanted in layers_)
        {
            if (wanted <= 0)
                continue;
            hanlder_(wanted);
            return;
        }
    }
}
