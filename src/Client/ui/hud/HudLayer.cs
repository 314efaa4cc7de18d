namespace Uimodule;

/// <summary>Who wants a HUD state. The first that has one gets it.</summary>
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

/// <summary>Keeps each layer's wish and tells whose counts. Each change tells it again, and none at all tells nothing.</summary>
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
